#pragma once

#include "decor/ScrollView.h"
#include "engine/widget/TableCells.h"

class FlipTableView;
using FlipTableViewVerticalFillOrder = engine::TableFillOrder;

// Provides the pages of a FlipTableView. All pages have the same size.
class FlipTableViewDataSource {
public:
    virtual ~FlipTableViewDataSource() = default;

    virtual engine::Size cellSizeForTable(FlipTableView* table) = 0;
    // Returns a page: one from dequeueCell with new content or, if there is none, a new one.
    virtual engine::Ref<engine::TableCell> tableCellAtIndex(FlipTableView* table, unsigned index) = 0;
    virtual unsigned numberOfCellsInTableView(FlipTableView* table) = 0;
};

// The table calls only its function scrollOver, when a page has come to rest.
class FlipTableViewDelegate : public engine::ScrollViewDelegate {
public:
    virtual void tableCellTouched(FlipTableView*, engine::TableCell*) { }
};

// A table that shows one page at a time. After a horizontal drag, it stops at a whole page; buttons can turn the pages,
// too.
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

    // Asks the data source for all pages again. The table stays where it is, unless there are fewer pages now.
    void reloadData();
    // insertCellAtIndex is called after the data source has got the page, removeCellAtIndex after it has lost it. These three do
    // nothing if there is no page with this index.
    void updateCellAtIndex(unsigned index);
    void insertCellAtIndex(unsigned index);
    void removeCellAtIndex(unsigned index);
    // Returns null if the page isn't in view.
    engine::TableCell* cellAtIndex(unsigned index) const { return m_cells.at(index); }
    engine::Ref<engine::TableCell> dequeueCell() { return m_cells.dequeue(); }

    // The index of the page that was in view when the table last came to rest.
    int getCurrentIdx() const { return m_currentIndex; }
    // addIdx turns to a later page, subIdx to an earlier one. The caller has to make sure that the table has it.
    void addIdx() { flip(1, 0.5f, 0.5f); }
    void subIdx() { flip(-1, 0.5f, 0.5f); }
    void addIdx(int pages) { flip(pages, 0.01f, 0.1f); }
    void subIdx(int pages) { flip(-pages, 0.01f, 0.1f); }
    // Updates the current index from the content offset, and calls the delegate.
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
    int m_oldDirection = -1; // the scroll direction for which the offset was last reset; -1 before the first time
    int m_currentIndex = 0;
    bool m_moving = false;
};
