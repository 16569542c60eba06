#pragma once

#include "game/core/Openable.h"
#include "sample/officer/OfficerInfo.h"
#include "scene/PagedScreen.h"

class OfficerStoryScene : public PagedScreen, public Openable, public ScrollViewContentProducer {
public:
    static engine::Ref<OfficerStoryScene> create(const OfficerInfo& officer) { return engine::createNode<OfficerStoryScene>(officer); }
    using PagedScreen::init;
    bool init(const OfficerInfo& officer);
    // The parameter is an OfficerInfo.
    void open(engine::Object* parameter) override;
    // Makes the text of the story. "#n" separates its paragraphs.
    engine::Ref<engine::Node> createInfoNode(engine::Object* item) override;
};
