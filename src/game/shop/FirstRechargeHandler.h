#pragma once

#include "engine/base/Object.h"
#include "game/core/OrderSender.h"

// Takes one of the rewards that the player's first purchase brings.
class FirstRechargeHandler : public engine::Object, public OrderSender {
public:
    static constexpr int eventChanged = 1239; // by change, or by changeO with the AwardList where some have been taken
    static constexpr int eventMark = 1257; // what draws the eye to the gem shop may have changed

    void getTheRewards(int slot);
    void action(client::ActionEvent& event) override;
};
