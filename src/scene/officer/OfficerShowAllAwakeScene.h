#pragma once

#include "scene/PagedScreen.h"

// The screen with all officers who can awaken, whether or not the player has them. A tap on an officer shows his awakened form.
class OfficerShowAllAwakeScene : public PagedScreen, public ScrollViewContentProducer {
public:
    static engine::Ref<OfficerShowAllAwakeScene> create() { return engine::createNode<OfficerShowAllAwakeScene>(); }
    bool init() override;
    engine::Ref<engine::Node> createInfoNode(engine::Object* item) override;

protected:
    engine::Ref<engine::Node> makePage(Page page) override;
};
