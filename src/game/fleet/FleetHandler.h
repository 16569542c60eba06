#pragma once

#include "engine/base/Object.h"
#include "game/core/OrderSender.h"
#include "game/fleet/FleetChoicer.h"
#include "sample/island/DamageShip.h"
#include "sample/island/Fleet.h"
#include "sample/island/Troop.h"

#include <vector>

// An order about the player's own ships: who defends the home, who is repaired, who comes back. One object an order.
class FleetHandler : public engine::Object, public OrderSender {
public:
    static constexpr int eventDamagedShips = 1098;

    // These ships stay at home and fight whoever comes.
    void saveDefence(const FleetChoicer& choicer);
    // A troop's type says whether its ships were hit by torpedoes.
    void repair(const std::vector<engine::Ref<Troop>>& ships, bool withGems);
    // The stealth yard works for gems only, but at once.
    void repairStealthShips(const std::vector<engine::Ref<Troop>>& ships);
    void buildStealthShips(int sid, int count);
    void recall(int eventId);
    void hurry(int eventId); // for gems

    void action(client::ActionEvent& event) override;

private:
    void takeDefence(client::IoBuffer& reply);
    static void takeRepair(client::IoBuffer& reply, std::vector<engine::Ref<DamageShip>>& damaged);

    std::vector<engine::Ref<Fleet>> m_defence; // as it was sent
};
