#pragma once

#include "game/core/OrderSender.h"

// Asks the game server for gems without a payment: make<BuyGemHandler>(50)->buyGem();
class BuyGemHandler : public engine::Object, public OrderSender {
public:
    explicit BuyGemHandler(int amount)
        : m_amount(amount)
    {
    }
    void buyGem();
    void action(client::ActionEvent& event) override;

private:
    const int m_amount;
};
