#pragma once

#include "decor/ScrollView.h"
#include "engine/widget/TableCells.h"

class FlipTableView;
using FlipTableViewVerticalFillOrder = engine::TableFillOrder;

// Gives a paged table its pages, which all have one size.
class FlipTableViewDataSource {
public:
    virtual ~FlipTableViewDataSource() = default;

    virtual engine::Size cellSizeForTable(FlipTableView* table) = 0;
    // A cell out of dequeueCell, filled anew, or else a new one.
    virtual engine::Ref<engine::TableCell> tableCellAtIndex(FlipTableView* table, unsigned index) = 0;
    virtual unsigned numberOfCellsInTableView(FlipTableView* table) = 0;
};

// Hears scrollOver once a page has settled; the table calls nothing else of it.
class FlipTableViewDelegate : public engine::ScrollViewDelegate {
public:
    virtual void tableCellTouched(FlipTableView*, engine::TableCell*) { }
};

// A table that shows one page at a time. A horizontal drag snaps to a page, and buttons turn the pages.
class FlipTableView : public ScrollView {
public:
    FlipTableView();
    static engine::Ref<FlipTableView> create(
        FlipTableViewDataSource* source, engine::Size viewSize, const engine::Ref<engine::Node>& container = nullptr);
    using ScrollView::init;
    bool init(FlipTableViewDataSource* source, engine::Size viewSize, const engine::Ref<engine::Node>& container);

    void setDataSource(FlipTableViewDataSource* source) { m_source = source; }
    void setDelegate(FlipTableViewDelegate* delegate) { m_tableDelegate = delegate; }
    FlipTableViewVerticalFillOrder getVerticalFillOrder() const { return m_order; }
    void setVerticalFillOrder(FlipTableViewVerticalFillOrder order);

    // Asks for the pages anew, or for the first time; the table stays where it is as long as there is a page.
    void reloadData();
    // These do nothing for an index that the data source doesn't have.
    void updateCellAtIndex(unsigned index);
    void insertCellAtIndex(unsigned index);
    void removeCellAtIndex(unsigned index);
    // Null where the page isn't in sight.
    engine::TableCell* cellAtIndex(unsigned index) const { return m_cells.at(index); }
    engine::Ref<engine::TableCell> dequeueCell() { return m_cells.dequeue(); }

    // The page shown since the last flip or snap.
    int getCurrentIdx() const { return m_currentIndex; }
    // Turn one page, or jump over several. Whoever calls sees to it that there is such a page.
    void addIdx() { flip(1, 0.5f, 0.5f); }
    void subIdx() { flip(-1, 0.5f, 0.5f); }
    void addIdx(int pages) { flip(pages, 0.01f, 0.1f); }
    void subIdx(int pages) { flip(-pages, 0.01f, 0.1f); }
    // Takes the page at the present offset as the current one and tells the delegate.
    void scrollOver();

    void ccTouchMoved(engine::Touch& touch) override;

protected:
    void offsetChanged() override;
    void released(bool afterDrag) override;

private:
    bool isHorizontal() const { return getDirection() == engine::ScrollDirection::Horizontal; }
    bool isMoving() const;
    bool hasIndex(unsigned index) const;
    void layOut();
    void flip(int pages, float duration, float rate);
    void finishFlip();
    float snapShift() const;

    engine::Weak<FlipTableViewDataSource> m_source;
    engine::Weak<FlipTableViewDelegate> m_tableDelegate;
    FlipTableViewVerticalFillOrder m_order = FlipTableViewVerticalFillOrder::BottomUp;
    engine::TableCells m_cells;
    int m_oldDirection = -1; // the direction for which the offset was last reset
    int m_currentIndex = 0;
    bool m_moving = false;
};
