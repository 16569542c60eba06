#pragma once

#include "game/core/Openable.h"
#include "scene/PagedScreen.h"

// The material that an alliance collects for its wars: donations, the lists of donors, and a shop for their points. The screen
// can open on one of its pages: openScreen("AllianceMaterialCollectionScene", make<Integer>(2).get()).
class AllianceMaterialCollectionScene : public PagedScreen, public Openable {
public:
    void open(engine::Object* page) override;
    void change(engine::Object* source, int code) override;

protected:
    engine::Ref<engine::Node> makePage(Page page) override;
};
