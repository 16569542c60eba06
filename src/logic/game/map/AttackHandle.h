#pragma once

#include "engine/base/Object.h"
#include "game/core/OrderSender.h"

class FleetChoicer;

// Sends a fleet to a place on the world map. Each object sends a single fleet.
class AttackHandle : public engine::Object, public OrderSender {
public:
    static constexpr int eventSetSail = 1336;
    enum Arrival { Attack = 1, Return = 2 };

    // Attacks an island, a player's home or a monster. The fleet comes home by itself once its holds are full to
    // `returnPercent`.
    void attack(int cell, const FleetChoicer& fleets, Arrival arrival, int returnPercent);
    // Sends a fleet to guard the home of a member of the player's alliance.
    void cover(int cell, const FleetChoicer& fleets);

    void action(client::ActionEvent& event) override;
};
