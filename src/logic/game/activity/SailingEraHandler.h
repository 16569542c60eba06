#pragma once

#include "engine/base/Object.h"
#include "game/core/OrderSender.h"

// Claims the reward of a point on the route of the sailing era. The server tells the next point by push.
class SailingEraHandler : public engine::Object, public OrderSender {
public:
    void getMarivoActivityAward(int pointSid);
    void action(client::ActionEvent& event) override;
};
