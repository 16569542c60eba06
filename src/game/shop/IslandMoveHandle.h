#pragma once

#include "game/shop/UserPropHandle.h"

// Moves the player's island to a cell that chance chooses.
class IslandMoveHandle : public UserPropHandle, public OrderSender {
public:
    static constexpr int randomMove = 1005; // the props
    static constexpr int chosenMove = 1006;
    static constexpr int eventMoved = 1096; // with the new cell

    void use(PropHandler& handler, int count) override;
    void action(client::ActionEvent& event) override;

protected:
    // What is used up; 0 for nothing
    void send(const client::IoBuffer& payload, int propSid);

private:
    void move();

    int m_propSid = 0;
};

// The player chooses the cell, on the world map or by its numbers.
class IslandMoveByLocationHandle : public IslandMoveHandle {
public:
    static constexpr int eventChoose = 1095; // opens the screen that asks for the cell; the source is this

    void use(PropHandler& handler, int count) override;
    // With the prop, or for gems.
    void moveTo(int cell, bool paysGems);
};
