#pragma once

#include "scene/reward/RewardPage.h"

class LimitAward;

// The page of gifts that the player can only take for a while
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
