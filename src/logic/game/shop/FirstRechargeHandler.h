#pragma once

#include "engine/base/Object.h"
#include "game/core/OrderSender.h"

// Takes one of the rewards that the player's first purchase brings.
class FirstRechargeHandler : public engine::Object, public OrderSender {
public:
    static constexpr int eventChanged = 1239; // fired by change, or by changeO with an AwardList when the player has taken rewards
    static constexpr int eventMark = 1257; // fired when the mark on the gem shop's button may have to change

    void getTheRewards(int slot);
    void action(client::ActionEvent& event) override;
};
