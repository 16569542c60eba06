#pragma once

#include "engine/base/Callback.h"
#include "game/core/OrderSender.h"

// Draws and buys pieces of the old chart, and hands in a whole chart for its reward.
class JigSawHandler : public engine::Object, public OrderSender {
public:
    explicit JigSawHandler(engine::Callback<> changed)
        : m_changed(std::move(changed))
    {
    }
    void draw(bool isTen);
    void buy(int piece); // pieces count from 1
    void getAward();
    void action(client::ActionEvent& event) override;

private:
    engine::Callback<> m_changed;
};
