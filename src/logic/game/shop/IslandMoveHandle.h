#pragma once

#include "game/shop/UserPropHandle.h"

// A prop that moves the player's island to a random cell of the map.
class IslandMoveHandle : public UserPropHandle, public OrderSender {
public:
    static constexpr int eventMoved = 1096; // fired by changeI, with the island's new cell

    void use(PropHandler& handler, int count) override;
    void action(client::ActionEvent& event) override;

protected:
    // Sends the order that uses up this prop; propSid is 0 if none is used up.
    void send(const Command& request, int propSid);

private:
    void move();

    int m_propSid = 0;
};

// A prop that moves the player's island to a cell that he chooses on the world map or types in.
class IslandMoveByLocationHandle : public IslandMoveHandle {
public:
    static constexpr int eventChoose = 1095; // opens the screen that asks for the cell; the source is this handle

    void use(PropHandler& handler, int count) override;
    void moveTo(int cell, bool paysGems);
};
