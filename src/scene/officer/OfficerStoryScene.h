#pragma once

#include "game/core/Openable.h"
#include "sample/officer/OfficerInfo.h"
#include "scene/PagedScreen.h"

// Who an officer is, and how he came to sea.
class OfficerStoryScene : public PagedScreen, public Openable, public ScrollViewContentProducer {
public:
    static engine::Ref<OfficerStoryScene> create(const OfficerInfo& officer) { return engine::createNode<OfficerStoryScene>(officer); }
    using PagedScreen::init;
    bool init(const OfficerInfo& officer);
    // With an OfficerInfo
    void open(engine::Object* parameter) override;
    // The story, whose paragraphs the text separates by "#n"
    engine::Ref<engine::Node> createInfoNode(engine::Object* item) override;
};
