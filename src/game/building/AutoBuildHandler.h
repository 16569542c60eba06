#pragma once

#include "engine/base/Object.h"
#include "game/core/OrderSender.h"

// Switches on or off that the server goes on building by itself, as long as the player has that service.
class AutoBuildHandler : public engine::Object, public OrderSender {
public:
    static constexpr int service = 501;
    static bool isPaid();
    // Seconds until it can be switched on again.
    static int getWait();

    void switchTo(bool isOn);
    void action(client::ActionEvent& event) override;

private:
    static constexpr int pause = 5;
    static inline int limitTime = -pause; // when it was last switched off
};
