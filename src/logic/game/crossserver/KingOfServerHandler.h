#pragma once

#include "game/core/OrderSender.h"

// Sends an order in the fight for the crown. The answer changes the player's KingOfServerDataStruct.
class KingOfServerHandler : public engine::Object, public OrderSender {
public:
    // Shows the fight against the king that the player has ordered on the fleet's screen.
    static void takeFight(client::ActionEvent& event);
    void sureAccelerated(); // ends the wait before the next fight
    void getChestAward(int chest); // chests count from 1

    void action(client::ActionEvent& event) override;
};
