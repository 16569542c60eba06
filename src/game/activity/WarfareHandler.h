#pragma once

#include "engine/base/Object.h"
#include "game/core/OrderSender.h"

// Asks for the rankings of the points race, and takes what its steps and places bring.
class WarfareHandler : public engine::Object, public OrderSender {
public:
    // MilitaryMatchRankList::Type
    void sendGetWarActivityRankListRequestToServer(int listType);
    void sendGetWarActivityRankRewardRequestToServer(int listType);
    void sendGetMilitaryMatchRewardRequestToServerWithMatchType_RewardType(int matchType, int rewardType);
    void action(client::ActionEvent& event) override;

private:
    int m_type = 0; // of the list or the match that the claim is about
    int m_step = 0; // the place, or the reward's type
};
