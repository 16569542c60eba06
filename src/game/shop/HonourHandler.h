#pragma once

#include "engine/base/Object.h"
#include "game/core/OrderSender.h"

// Changes honour coins into gems.
class HonourHandler : public engine::Object, public OrderSender {
public:
    void exchangeGem(int coins);
    void action(client::ActionEvent& event) override;
};
