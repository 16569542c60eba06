#pragma once

#include "engine/base/Object.h"
#include "game/core/OrderSender.h"
#include "game/fleet/FleetChoicer.h"
#include "sample/island/DamageShip.h"
#include "sample/island/Fleet.h"
#include "sample/island/Troop.h"

#include <vector>

// Sends an order about the player's own ships: defend the home, repair, build stealth ships, recall or hurry a fleet.
class FleetHandler : public engine::Object, public OrderSender {
public:
    static constexpr int eventDamagedShips = 1098;

    // Orders these ships to stay at home and fight attackers.
    void saveDefence(const FleetChoicer& choicer);
    // The type of each troop tells the server whether its ships were hit by torpedoes.
    void repair(const std::vector<engine::Ref<Troop>>& ships, bool withGems);
    // Repairs stealth ships, which takes no time but always costs gems.
    void repairStealthShips(const std::vector<engine::Ref<Troop>>& ships);
    void buildStealthShips(int sid, int count);
    void recall(int eventId);
    void hurry(int eventId); // speeds a fleet up for gems

    void action(client::ActionEvent& event) override;

private:
    void takeDefence(client::IoBuffer& reply);
    static void takeRepair(client::IoBuffer& reply, std::vector<engine::Ref<DamageShip>>& damaged);

    std::vector<engine::Ref<Fleet>> m_defence; // the defence that the player has ordered, until the server agrees
};
