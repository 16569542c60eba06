#pragma once

#include "engine/base/Object.h"
#include "game/core/OrderSender.h"

class ShopGood;

// Asks for what the QuartermasterSystem's two shops sell, and buys there.
class QuartermasterHandler : public engine::Object, public OrderSender {
public:
    void getQuartermasterProps();
    void getHonourShopProps();
    void buyQuartermasterProp(const ShopGood& good);
    void buyHonourShopProp(const ShopGood& good);
    void action(client::ActionEvent& event) override;

private:
    int m_honourSid = 0; // of what is being bought
};
