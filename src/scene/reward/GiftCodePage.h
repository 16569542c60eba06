/*
 * Declares a reward page that is just a form, so it creates no rows and has nothing to refresh.
 */
#pragma once

#include "scene/reward/RewardPage.h"

class GiftCodePage : public RewardPage {
public:
    static engine::Ref<engine::Node> create(engine::Size size) { return engine::createNode<GiftCodePage>(size); }
    bool init(engine::Size size) override;
    void flush() override { }
    engine::Ref<engine::Node> createInfoNode(engine::Object*) override { return nullptr; }
};
