#pragma once

#include "engine/base/Callback.h"
#include "game/core/OrderSender.h"

// Buys a bag. What was in it, and what it cost, comes by push.
class HotSellBagHandler : public engine::Object, public OrderSender {
public:
    // Is told the bag's sid once it is his.
    explicit HotSellBagHandler(engine::Callback<int> bought)
        : m_bought(std::move(bought))
    {
    }
    void buy(int sid);
    void action(client::ActionEvent& event) override;

private:
    engine::Callback<int> m_bought;
};
