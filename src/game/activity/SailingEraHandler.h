#pragma once

#include "engine/base/Object.h"
#include "game/core/OrderSender.h"

// Claims the treasure of a point on the route of the sailing era. The route itself moves on by push.
class SailingEraHandler : public engine::Object, public OrderSender {
public:
    void getMarivoActivityAward(int pointSid);
    void action(client::ActionEvent& event) override;
};
