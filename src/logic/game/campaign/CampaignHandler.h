#pragma once

#include "engine/base/Object.h"
#include "game/core/OrderSender.h"
#include "sample/AwardObj.h"

#include <memory>
#include <vector>

class FleetChoicer;
class MultFleetChoicer;

// How to order fights and sweeps at a kind of campaign point, and what they need. The class of a point decides its kind.
struct PointKind {
    int fightCommand;
    int sweepCommand;
    bool costsEnergy;
    bool fillsStores; // brings equipment, for which the storerooms need room

    static const PointKind& of(int point);
};

// What sweeps have brought, in the order in which they were made.
struct SweepResult : engine::Object {
    int point = 0; // 0 if a whole chapter was swept
    int chapter = 0;
    std::vector<int> indexes; // indexes of the swept points in their chapter, if a whole chapter was swept
    std::vector<std::vector<AwardObj>> awards;
    int doubled = 0; // so many of the sweeps, from the first on, have brought double awards
    int doublingsLeft = 0;
};

// Sends one order about the campaign. The answer changes the player's record at once, even if no screen is open.
class CampaignHandler : public engine::Object, public OrderSender {
public:
    static constexpr int eventProgress = 1255; // fired when the stars, beaten points or chests of the campaign have changed
    static constexpr int eventSwept = 1335; // fired with changeO and the SweepResult, or with change after a reset
    static constexpr int eventRuinsProgress = 1256;
    static constexpr int eventRuinsPeriod = 1227; // fired when a new period of the ruins has begun
    static constexpr int eventPointSwept = 2282; // fired when a point of the rift or the ruins was swept, and can't be fought any more
    // Fired with changeI and the rift's sid: the server hasn't told which of its points are beaten
    static constexpr int eventTearUnknown = 10040;
    static constexpr int eventModes = 2837; // fired when something has changed that the list of fight modes shows
    static constexpr int eventGuide = 1121;

    void attack(int point, const FleetChoicer& fleets);
    // Attacks with `fleets`, or with the three fleets that the server has kept from the last fight.
    void attackRuins(int point, const MultFleetChoicer& fleets, bool withKept);
    void sweep(int point, int times);
    void sweepAll(int chapter); // sweeps every point with three stars in a chapter of the rift or the ruins
    void openChest(int chapter, int chest);
    void openRuinsChest(int chapter);
    // Asks which points of the rift the player has beaten today, and how often he has reset them for gems.
    void askTearState(int chapter);
    void resetTear(int chapter);
    // Asks when the ruins begin anew, unless the known time for that still lies ahead.
    static void checkRuinsPeriod();
    // Called again and again while a screen of the ruins is open: asks when the ruins begin anew, but not after a refusal.
    static void watchRuinsPeriod();
    // Lets an arms convoy be fought again today, for gems.
    void resetPoint(int point);

    void action(client::ActionEvent& event) override;

private:
    void takeRefusal(client::ActionEvent& event);
    void takeFight(client::IoBuffer& reply);
    void takeSweeps(client::IoBuffer& reply, bool ofChapter);
    void takeRuinsChest(client::IoBuffer& reply);
    static void takeReset(client::IoBuffer& reply);
    static void takeRuinsPeriod(client::IoBuffer& reply);

    static inline bool isPeriodRefused = false;
    int m_chapter = 0;
    bool m_isDuel = false; // the ordered fight is an officer's duel
    std::shared_ptr<const MultFleetChoicer> m_fleets; // fleets to save on the device once the server has accepted a fight for the ruins
};
