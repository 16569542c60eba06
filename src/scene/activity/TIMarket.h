#pragma once

#include "game/activity/TreasurIslandManager.h"
#include "scene/activity/ActivityPage.h"

// The treasure island's market. Whoever comes by can buy one thing.
class TIMarket : public ActivityPage, public ScrollViewContentProducer {
public:
    bool init() override;
    // Asks first where nothing has been bought.
    void close() override;
    void change(engine::Object* source, int code) override;
    engine::Ref<engine::Node> createInfoNode(engine::Object* item) override;

private:
    static void buy(const engine::Ref<MarketItem>& item);
    static void sureBuyItem(const engine::Ref<MarketItem>& item);
};
