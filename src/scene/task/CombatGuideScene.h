#pragma once

#include "scene/SlidingScreen.h"
#include "ui/BuildScrollView.h"

// Tells how strong the player is, and seven ways to grow stronger.
class CombatGuideScene : public SlidingScreen, public ScrollViewContentProducer {
public:
    static engine::Ref<CombatGuideScene> create() { return engine::createNode<CombatGuideScene>(); }
    bool init() override;
    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;
    engine::Ref<engine::Node> createInfoNode(engine::Object* item) override;

private:
    void showInfo();
};
