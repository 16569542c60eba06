#pragma once

#include "common/PromotionKind.h"
#include "scene/activity/ActivityPage.h"

// The gems that the player buys add up, and bring a reward with every step.
class AccumulationRecharge : public ActivityPage, public ScrollViewContentProducer {
public:
    static constexpr int promotion = PromotionKind::GemsBought;

    bool init() override;
    void change(engine::Object* source, int code) override;
    engine::Ref<engine::Node> createInfoNode(engine::Object* item) override;

private:
    void show();
};
