#pragma once

#include "scene/reward/RewardPage.h"

// What each of five days brings, and how far the next VIP level is, which some of them bring nearer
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
