#pragma once

#include "engine/base/Callback.h"
#include "game/core/OrderSender.h"

// Draws and buys pieces of the chart, and hands it in when it is whole.
class JigSawHandler : public engine::Object, public OrderSender {
public:
    // Is told once the pieces have changed.
    explicit JigSawHandler(engine::Callback<> changed)
        : m_changed(std::move(changed))
    {
    }
    void draw(bool isTen);
    void buy(int piece); // from 1
    void getAward();
    void action(client::ActionEvent& event) override;

private:
    engine::Callback<> m_changed;
};
