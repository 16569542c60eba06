#pragma once

#include "game/core/Openable.h"
#include "scene/PagedScreen.h"

// The screen for recruiting, with three pages: boxes, searches and the officers' shop. openRecruitment() opens it on a certain page.
//
// What the player wins is shown by OfficerShowAwardScene, above all open screens. The pages only show what they still offer.
class OfficerSearchScene : public PagedScreen, public Openable {
public:
    // the parameter is a RecruitPage as Integer; without it, the page with the boxes opens
    void open(engine::Object* page) override;
    bool init() override;
    void change(engine::Object* source, int code) override;

protected:
    engine::Ref<engine::Node> makePage(Page page) override;

private:
    void showMarks();
};
