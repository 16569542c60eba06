#pragma once

#include "scene/reward/RewardPage.h"

class LimitAward;

// Gifts that are gone after a while
class LimitedAwardPage : public RewardPage {
public:
    static engine::Ref<engine::Node> create(engine::Size size) { return engine::createNode<LimitedAwardPage>(size); }
    bool init(engine::Size size) override;
    void flush() override;
    engine::Ref<engine::Node> createInfoNode(engine::Object* item) override;

private:
    static int countActive();
    void tick();

    int m_active = 0;
};
