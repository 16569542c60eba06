#pragma once

#include "game/core/Openable.h"
#include "scene/PagedScreen.h"

// Where officers' chips come from: boxes, searches and the officers' shop. openRecruitment() opens a certain page.
//
// What an order has brought is shown by its answer, above all that is open: the pages only show what is left.
class OfficerSearchScene : public PagedScreen, public Openable {
public:
    void open(engine::Object* page) override; // without one the boxes
    bool init() override;
    void change(engine::Object* source, int code) override;

protected:
    engine::Ref<engine::Node> makePage(Page page) override;

private:
    void showMarks();
};
