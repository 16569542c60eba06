#pragma once

#include "engine/base/Object.h"
#include "game/core/OrderSender.h"

// Moves the player's home on the world map.
class IslandMoveHandle : public engine::Object, public OrderSender {
public:
    static constexpr int eventMoved = 1096; // changeI with the new cell
    static constexpr int randomProp = 1005;
    static constexpr int chosenProp = 1006;

    void move(); // to a random place
    void moveTo(int cell, bool forGems = false); // else with the prop
    void action(client::ActionEvent& event) override;

private:
    int m_prop = chosenProp;
};
