#pragma once

#include "scene/task/HelperPanel.h"
#include "ui/ScrollViewContentProducer.h"

// Lists what the player can still do today, with a button for each that leads there.
class OlderDailyScene : public HelperPanel, public ScrollViewContentProducer {
public:
    static int getOlderDailyNum(); // how many things the player can still do today
    bool init() override;
    engine::Ref<engine::Node> createInfoNode(engine::Object* item) override;

private:
    void showToday() override;
    void gotoScene(int item);

    engine::Ref<engine::Node> m_list; // the list, or the sign that nothing is left to do
};
