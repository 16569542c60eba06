#pragma once

#include "game/core/Openable.h"
#include "scene/PagedScreen.h"

// What an alliance collects for its wars: donations, who has given what, and the shop for those who have. It can be opened on one
// of its pages: openScreen("AllianceMaterialCollectionScene", make<Integer>(2).get()).
class AllianceMaterialCollectionScene : public PagedScreen, public Openable {
public:
    void open(engine::Object* page) override;
    void change(engine::Object* source, int code) override;

protected:
    engine::Ref<engine::Node> makePage(Page page) override;
};
