#pragma once

#include "scene/reward/RewardPage.h"

// The page of rewards for the player's login on each of five days, with his progress to the next VIP level
class LoginAwardPage : public RewardPage {
public:
    static engine::Ref<engine::Node> create(engine::Size size) { return engine::createNode<LoginAwardPage>(size); }
    bool init(engine::Size size) override;
    void change(engine::Object* source, int code) override;
    void flush() override;
    engine::Ref<engine::Node> createInfoNode(engine::Object* item) override;

private:
    engine::Ref<engine::Node> m_vipProgress;
};
