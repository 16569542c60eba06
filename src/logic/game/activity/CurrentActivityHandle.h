#pragma once

#include "engine/base/Object.h"
#include "game/core/OrderSender.h"

#include <string>
#include <vector>

// A condition that the current activity sets the player, and whether he can claim the reward for it
struct CurrentActivityPromotion {
    int conditionsID = 0;
    std::string conditions;
    bool canGetRewards = false;
};

// Lists the conditions of the current activity, and claims the rewards for them.
class CurrentActivityHandle : public engine::Object, public OrderSender {
public:
    static constexpr int eventRows = 1285;
    static constexpr int eventTaken = 1286; // fired by changeI with the id of the condition whose reward was taken

    static inline std::vector<CurrentActivityPromotion> RewardsArray;

    void getRewardsArray();
    void sendToGetRewards(int conditionsID);
    void action(client::ActionEvent& event) override;
};
