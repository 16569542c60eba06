#pragma once

#include "scene/task/HelperPanel.h"
#include "ui/ScrollViewContentProducer.h"

// What can still be done today, and the ways there.
class OlderDailyScene : public HelperPanel, public ScrollViewContentProducer {
public:
    static int getOlderDailyNum(); // how much
    bool init() override;
    engine::Ref<engine::Node> createInfoNode(engine::Object* item) override;

private:
    void showToday() override;
    void gotoScene(int item);

    engine::Ref<engine::Node> m_list; // or the sign that there is nothing left
};
