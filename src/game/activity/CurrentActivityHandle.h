#pragma once

#include "engine/base/Object.h"
#include "game/core/OrderSender.h"

#include <string>
#include <vector>

// What is asked of the player in the current activity, and whether he has done it.
struct CurrentActivityPromotion {
    int conditionsID = 0;
    std::string conditions;
    bool canGetRewards = false;
};

// Claims the rewards of the current activity.
class CurrentActivityHandle : public engine::Object, public OrderSender {
public:
    static constexpr int eventRows = 1285;
    static constexpr int eventTaken = 1286; // changeI, with the condition's id

    static inline std::vector<CurrentActivityPromotion> RewardsArray;

    void getRewardsArray();
    void sendToGetRewards(int conditionsID);
    void action(client::ActionEvent& event) override;
};
