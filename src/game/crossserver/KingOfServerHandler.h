#pragma once

#include "game/core/OrderSender.h"

// One order in the fight for the crown. What comes back changes the player's KingOfServerDataStruct.
class KingOfServerHandler : public engine::Object, public OrderSender {
public:
    // Shows a fight that the fleet's screen has sent.
    static void takeFight(client::ActionEvent& event);
    void sureAccelerated(); // no waiting for the next one
    void getChestAward(int chest); // from 1

    void action(client::ActionEvent& event) override;
};
