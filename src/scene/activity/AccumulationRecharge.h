#pragma once

#include "common/PromotionKind.h"
#include "scene/activity/ActivityPage.h"

// A page of rewards for the gems that the player has bought during the activity, each for a certain sum
class AccumulationRecharge : public ActivityPage, public ScrollViewContentProducer {
public:
    static constexpr int promotion = PromotionKind::GemsBought;

    bool init() override;
    void change(engine::Object* source, int code) override;
    engine::Ref<engine::Node> createInfoNode(engine::Object* item) override;

private:
    void show();
};
