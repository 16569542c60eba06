#pragma once

#include "engine/base/Object.h"
#include "game/core/OrderSender.h"

class FleetChoicer;

// Sends a fleet to a place on the world map. One object a fleet.
class AttackHandle : public engine::Object, public OrderSender {
public:
    static constexpr int eventSetSail = 1336;
    static constexpr int leaderProp = 2022;
    enum Arrival { Attack = 1, Return = 2 };

    // An island, a player's home or a monster. At so many percent of its load the fleet comes home by itself.
    void attack(int cell, const FleetChoicer& fleets, Arrival arrival, int returnPercent);
    // Protects an island of the own alliance.
    void cover(int cell, const FleetChoicer& fleets);

    void action(client::ActionEvent& event) override;
};
