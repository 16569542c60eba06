#pragma once

#include "engine/base/Object.h"
#include "game/core/OrderSender.h"

class ReputationHandler : public engine::Object, public OrderSender {
public:
    explicit ReputationHandler(int kind)
        : m_kind(kind)
    {
    }
    void sendReputation();
    void recharge();
    void action(client::ActionEvent& event) override;

private:
    int m_kind = 0; // how the player pays for reputation: 0 with money, 1 to 3 with gems
};
