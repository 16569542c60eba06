#pragma once

#include "client/ActionEvent.h"
#include "engine/base/Object.h"
#include "game/core/OrderSender.h"

#include <functional>

// Sends a fight, and gives the answer to `answered`, since the screen that has sent the fight is closed by then.
class FightOrder : public engine::Object, public OrderSender {
public:
    using Answered = std::function<void(client::ActionEvent&)>;

    explicit FightOrder(Answered answered)
        : m_answered(std::move(answered))
    {
    }
    void send(int serverPort, const client::IoBuffer& payload) { order(serverPort, payload, fight); }
    void action(client::ActionEvent& event) override { m_answered(event); }

private:
    static constexpr int fight = 9000;

    Answered m_answered;
};
