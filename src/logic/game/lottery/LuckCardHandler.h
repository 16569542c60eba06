#pragma once

#include "engine/base/Callback.h"
#include "game/core/OrderSender.h"

// Shuffles the six cards, turns them over and deals new ones.
class LuckCardHandler : public engine::Object, public OrderSender {
public:
    explicit LuckCardHandler(engine::Callback<> changed)
        : m_changed(std::move(changed))
    {
    }
    void beginLuckCard();
    void flushLuckCard();
    void drawOnceOrAllLuckCard(int position); // positions count from 1; 0 turns over all cards that are left
    void action(client::ActionEvent& event) override;

private:
    engine::Callback<> m_changed;
};
