#pragma once

#include "engine/base/Object.h"
#include "game/core/OrderSender.h"
#include "sample/AwardObj.h"

#include <memory>
#include <vector>

class FleetChoicer;
class MultFleetChoicer;

// What a point of the campaign asks and brings. Its class decides.
struct PointKind {
    int fightCommand;
    int sweepCommand;
    bool costsEnergy;
    bool fillsStores; // with equipment

    static const PointKind& of(int point);
};

// What sweeps have brought, in the order in which they were made.
struct SweepResult : engine::Object {
    int point = 0; // 0 where a whole chapter was swept
    int chapter = 0;
    std::vector<int> indexes; // of the points, for a whole chapter
    std::vector<std::vector<AwardObj>> awards;
    int doubled = 0; // how many of them, from the first on, have brought twice as much
    int doublingsLeft = 0;
};

// An order about the campaign. Its answer changes the player's record at once, whether or not anything shows it. One
// object an order.
class CampaignHandler : public engine::Object, public OrderSender {
public:
    static constexpr int eventProgress = 1255; // stars, points, chests
    static constexpr int eventSwept = 1335; // by changeO with the SweepResult, or by change after a reset
    static constexpr int eventRuinsProgress = 1256;
    static constexpr int eventRuinsPeriod = 1227; // a new one has begun
    static constexpr int eventPointSwept = 2282; // of the rift or the ruins: it can't be fought any more
    static constexpr int eventTearUnknown = 10040; // with the rift of which the server didn't tell what has been fought
    static constexpr int eventModes = 2837; // what waits in the hub of modes
    static constexpr int eventGuide = 1121;
    static constexpr int sweepProp = 902; // a sweep costs one, or a gem

    // The replay starts when the answer has come.
    void attack(int point, const FleetChoicer& fleets);
    // Three fleets, or those that the server has kept from the last time
    void attackRuins(int point, const MultFleetChoicer& fleets, bool withKept);
    void sweep(int point, int times);
    void sweepAll(int chapter); // of the rift or the ruins: every point with three stars
    void openChest(int chapter, int chest);
    void openRuinsChest(int chapter);
    // What has been fought in the rift today, and how often that was reset for gems
    void askTearState(int chapter);
    void resetTear(int chapter);
    // When the ruins begin anew. Asks nothing before the time that is known.
    static void checkRuinsPeriod();
    // The same while a screen is open: after a refusal only the next screen asks again.
    static void watchRuinsPeriod();
    // How often more a point of the convoys can be fought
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
    bool m_isDuel = false; // the fight that was ordered
    std::shared_ptr<const MultFleetChoicer> m_fleets; // kept once the fight for the ruins has been accepted
};
