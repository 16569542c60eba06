/*
 * Makes one screen both the data source and the delegate of its flip table. The screen has no
 * field for the chosen formation: order() derives it from the table's current page.
 */
#pragma once

#include "decor/FlipTableView.h"
#include "game/core/Openable.h"
#include "sample/officer/OfficerFormation.h"
#include "scene/PagedScreen.h"

// The screen with the formations, a page for each: which officers belong to the formation, and what it brings when
// the player has them all.
class OfficerFormationScene : public PagedScreen, public Openable, public FlipTableViewDataSource, public FlipTableViewDelegate {
public:
    static engine::Ref<OfficerFormationScene> create() { return engine::createNode<OfficerFormationScene>(); }
    bool init() override;
    void open(engine::Object* parameter) override;
    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;
    void change(engine::Object* source, int code) override;

    engine::Size cellSizeForTable(FlipTableView* view) override;
    engine::Ref<engine::TableCell> tableCellAtIndex(FlipTableView* view, unsigned index) override;
    unsigned numberOfCellsInTableView(FlipTableView*) override { return pages; }
    // The details change when the scrolling is over, not when a button is tapped.
    void scrollOver(engine::Scroller*) override { flushFormationNode(); }

private:
    // Also the highest order that choiceFormationNode() accepts.
    static constexpr int pages = 6;

    // Pages count from 0 and orders from 1. Needs m_pages, so init() must have created the table
    // first.
    int order() const { return m_pages->getCurrentIdx() + 1; }
    OfficerFormation* formation() const;
    void choiceFormationNode(int order);
    void flushFormationNode();
    void flushPageButtons();
    void activateFormation();

    engine::Ref<engine::Node> m_content;
    engine::Ref<FlipTableView> m_pages;
};
