#pragma once

#include "engine/base/Object.h"
#include "game/core/OrderSender.h"

// Claims the reinforcements that a new player gets from time to time.
class ReinforcementsHandler : public engine::Object, public OrderSender {
public:
    static constexpr int eventAnswered = 3000; // fired when the reinforcements were claimed, or the claim was refused
    static constexpr int eventNoMore = 1323;

    void getReward();
    void action(client::ActionEvent& event) override;
    // Reads when the next reinforcements come, and what they bring.
    static void read(client::IoBuffer& reply);
};
