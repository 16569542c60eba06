#pragma once

#include "engine/base/Object.h"
#include "game/core/OrderSender.h"

// Asks for the rankings of the points race, and takes the rewards for points and ranks.
class WarfareHandler : public engine::Object, public OrderSender {
public:
    // listType is a MilitaryMatchRankList::Type.
    void sendGetWarActivityRankListRequestToServer(int listType);
    void sendGetWarActivityRankRewardRequestToServer(int listType);
    void sendGetMilitaryMatchRewardRequestToServerWithMatchType_RewardType(int matchType, int rewardType);
    void action(client::ActionEvent& event) override;

private:
    int m_type = 0; // type of the ranking or the match whose reward is being claimed
    int m_step = 0; // the player's rank, or the reward type, for which the reward is being claimed
};
