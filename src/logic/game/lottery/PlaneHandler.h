#pragma once

#include "engine/base/Object.h"
#include "game/core/OrderSender.h"

// Asks the server for the gift that a caught plane brings.
class PlaneHandler : public engine::Object, public OrderSender {
public:
    void send();
    void action(client::ActionEvent& event) override;
};
