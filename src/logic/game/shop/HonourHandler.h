/*
 * Sends an exchange of gems for coins and reports whether it worked.
 */
#pragma once

#include "engine/base/Object.h"
#include "game/core/OrderSender.h"

class HonourHandler : public engine::Object, public OrderSender {
public:
    void exchangeGem(int coins);
    void action(client::ActionEvent& event) override;
};
