#pragma once

#include "engine/base/Callback.h"
#include "game/core/OrderSender.h"

// Buys a bag. The server sends its contents and the player's new gems by push.
class HotSellBagHandler : public engine::Object, public OrderSender {
public:
    // `bought` gets the bag's sid once the player has bought it.
    explicit HotSellBagHandler(engine::Callback<int> bought)
        : m_bought(std::move(bought))
    {
    }
    void buy(int sid);
    void action(client::ActionEvent& event) override;

private:
    engine::Callback<int> m_bought;
};
