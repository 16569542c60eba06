#pragma once

#include "engine/base/Callback.h"
#include "game/core/OrderSender.h"

class MarketItem;

// Throws dice on the treasure island, plays rock, paper, scissors there, and buys at the island's market.
class TreasurIslandHandler : public engine::Object, public OrderSender {
public:
    explicit TreasurIslandHandler(engine::Callback<> refused = {})
        : m_refused(std::move(refused))
    {
    }
    // Throws a gold die with these points, or a normal die if points is 0.
    void useGoldCraps(int points);
    void requestMora(int gesture);
    void requestMarketItem(const MarketItem& item);
    void action(client::ActionEvent& event) override;

private:
    engine::Callback<> m_refused;
};
