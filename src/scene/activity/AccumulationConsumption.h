#pragma once

#include "common/PromotionKind.h"
#include "scene/activity/ActivityPage.h"

// A part of the gems that the player spends comes back to him, once the time for it is over.
class AccumulationConsumption : public ActivityPage, public ScrollViewContentProducer {
public:
    static constexpr int promotion = PromotionKind::GemsSpent;

    bool init() override;
    void change(engine::Object* source, int code) override;
    engine::Ref<engine::Node> createInfoNode(engine::Object* item) override;

private:
    void createScrollView();
};
