#pragma once

#include "engine/base/Callback.h"
#include "game/core/OrderSender.h"

class MarketItem;

// Throws dice on the treasure island, plays by hands there, and buys at its market.
class TreasurIslandHandler : public engine::Object, public OrderSender {
public:
    // Is called in place of the event where the server refuses.
    explicit TreasurIslandHandler(engine::Callback<> refused = {})
        : m_refused(std::move(refused))
    {
    }
    // The points are those of a gold die. 0 throws a normal one.
    void useGoldCraps(int points);
    void requestMora(int gesture);
    void requestMarketItem(const MarketItem& item);
    void action(client::ActionEvent& event) override;

private:
    engine::Callback<> m_refused;
};
