#pragma once

#include "game/core/OrderSender.h"

// Claims a reward for what comrades have achieved:
//   make<ComradeHandler>()->getReward(reward->getId());
class ComradeHandler : public engine::Object, public OrderSender {
public:
    void getReward(int id);
    void action(client::ActionEvent& event) override;
};
