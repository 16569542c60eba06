#pragma once

#include "game/activity/TreasurIslandManager.h"
#include "scene/activity/ActivityPage.h"

// The treasure island's market. The player can buy one thing each time he reaches it.
class TIMarket : public ActivityPage, public ScrollViewContentProducer {
public:
    bool init() override;
    // If the player hasn't bought anything, asks him whether he really wants to leave.
    void close() override;
    void change(engine::Object* source, int code) override;
    engine::Ref<engine::Node> createInfoNode(engine::Object* item) override;

private:
    void buy(const engine::Ref<MarketItem>& item);
    void sureBuyItem(const engine::Ref<MarketItem>& item);

    std::vector<engine::Ref<MarketItem>> m_offers;
    bool m_hasOrdered = false;
};
