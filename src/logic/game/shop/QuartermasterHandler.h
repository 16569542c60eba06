/*
 * Requests the goods and purchases of both shops and hands the answers to QuartermasterSystem.
 */
#pragma once

#include "engine/base/Object.h"
#include "game/core/OrderSender.h"
#include "game/shop/QuartermasterSystem.h"

class QuartermasterHandler : public engine::Object, public OrderSender {
public:
    void getQuartermasterProps();
    void getHonourShopProps();
    void buyQuartermasterProp(const ShopGood& good);
    void buyHonourShopProp(const ShopGood& good);
    void action(client::ActionEvent& event) override;

private:
    void ask(int list);

    /* The offer ordered last, needed again when the answer comes. */
    ShopGood m_good;
};
