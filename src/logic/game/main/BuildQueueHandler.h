/*
 * Declares the order for a building queue and the event that follows success.
 */
#pragma once

#include "engine/base/Object.h"
#include "game/core/OrderSender.h"

class BuildQueueHandler : public engine::Object, public OrderSender {
public:
    static constexpr int eventBought = 1093;

    void buy();
    void action(client::ActionEvent& event) override;
};
