#pragma once

#include "engine/base/Object.h"
#include "game/core/OrderSender.h"

// Asks for the gift of a plane that the player has caught.
class PlaneHandler : public engine::Object, public OrderSender {
public:
    void send();
    void action(client::ActionEvent& event) override;
};
