#pragma once

#include "engine/base/Object.h"
#include "game/core/OrderSender.h"

// Takes the reward that a player gets for staying in the game.
class OnlineRewardHandler : public engine::Object, public OrderSender {
public:
    static constexpr int eventTaken = 1296;
    static constexpr int eventRefused = 3002;

    void collect();
    void action(client::ActionEvent& event) override;
};
