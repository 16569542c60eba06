#pragma once

#include "scene/reward/RewardPage.h"

// Four boxes that the day's tasks fill, and those tasks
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
