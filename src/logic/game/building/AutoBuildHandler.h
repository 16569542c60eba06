#pragma once

#include "engine/base/Object.h"
#include "game/core/OrderSender.h"

// Switches the service on or off by which the server goes on upgrading buildings by itself.
class AutoBuildHandler : public engine::Object, public OrderSender {
public:
    static bool isPaid();
    // Seconds until the player can switch the service on again.
    static int getWait();

    void switchTo(bool isOn);
    void action(client::ActionEvent& event) override;

private:
    static constexpr int pause = 5;
    static inline int limitTime = -pause; // when the player last switched the service off, in seconds
};
