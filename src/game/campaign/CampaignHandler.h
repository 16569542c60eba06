#pragma once

#include "engine/base/Object.h"
#include "game/core/OrderSender.h"
#include "sample/AwardObj.h"

#include <vector>

class FleetChoicer;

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
    int point = 0;
    std::vector<std::vector<engine::Ref<AwardObj>>> awards;
};

// An order about the campaign. Its answer changes the player's record at once, whether or not anything shows it. One
// object an order.
class CampaignHandler : public engine::Object, public OrderSender {
public:
    static constexpr int eventProgress = 1255; // stars, points, chests
    static constexpr int eventSwept = 1335; // with the SweepResult
    static constexpr int eventGuide = 1121;
    static constexpr int sweepProp = 902; // a sweep costs one, or a gem

    // The replay starts when the answer has come.
    void attack(int point, const FleetChoicer& fleets);
    void sweep(int point, int times);
    void openChest(int chapter, int chest);
    // How often more a point of the convoys can be fought
    void resetPoint(int point);

    void action(client::ActionEvent& event) override;

private:
    void takeFight(client::IoBuffer& reply);
    void takeSweeps(client::IoBuffer& reply);
    static void takeReset(client::IoBuffer& reply);

    int m_chapter = 0; // whose chest is opened
};
