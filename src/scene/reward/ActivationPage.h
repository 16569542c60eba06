#pragma once

#include "scene/reward/RewardPage.h"

// A page with the day's tasks, and four boxes that open when the player has enough points from them
class ActivationPage : public RewardPage {
public:
    static engine::Ref<engine::Node> create(engine::Size size) { return engine::createNode<ActivationPage>(size); }
    bool init(engine::Size size) override;
    void flush() override;
    engine::Ref<engine::Node> createInfoNode(engine::Object* item) override;

private:
    void flushActivationProgess();
    void flushBoxState();
    static void clickItem(int box);
    static void showActivationAwardTips(int box);

    engine::Ref<engine::Node> m_panel;
};
