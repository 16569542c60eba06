#pragma once

#include "common/PromotionKind.h"
#include "scene/activity/ActivityPage.h"

// A page that lists the gems that the player has spent, by day. He can claim a part of them once the day is over.
class AccumulationConsumption : public ActivityPage, public ScrollViewContentProducer {
public:
    static constexpr int promotion = PromotionKind::GemsSpent;

    bool init() override;
    void change(engine::Object* source, int code) override;
    engine::Ref<engine::Node> createInfoNode(engine::Object* item) override;

private:
    void createScrollView();
};
