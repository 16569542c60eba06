#pragma once

#include "client/ActionEvent.h"
#include "engine/base/Object.h"
#include "game/core/OrderSender.h"

#include <functional>

// A fight whose answer its opener reads: the fleet's screen sends it and is gone.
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
