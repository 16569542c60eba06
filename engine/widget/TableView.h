#pragma once

#include "engine/widget/Scroller.h"
#include "engine/widget/TableCells.h"

namespace engine {

class TableView;

class TableViewDataSource {
public:
    virtual ~TableViewDataSource() = default;

    virtual unsigned numberOfCellsInTableView(TableView* table) = 0;
    virtual Size tableCellSizeForIndex(TableView* table, unsigned) { return cellSizeForTable(table); }
    virtual Size cellSizeForTable(TableView*) { return {}; }
    // Returns the cell for the index: one from dequeueCell that is filled anew, or else a new one.
    virtual Ref<TableCell> tableCellAtIndex(TableView* table, unsigned index) = 0;
};

class TableViewDelegate : public ScrollViewDelegate {
public:
    virtual void tableCellTouched(TableView* table, TableCell* cell) = 0;
    // Called before a cell leaves the table: it went out of sight, or the table reloads.
    virtual void tableCellWillRecycle(TableView*, TableCell*) { }
};

// A scroller with a list of cells. Only those in sight exist, and they are used again for others, so that a list may be
// long.
class TableView : public Scroller {
public:
    TableView();
    static Ref<TableView> create(TableViewDataSource* source, Size viewSize);
    using Scroller::init;
    bool init(TableViewDataSource* source, Size viewSize);

    void setDelegate(TableViewDelegate* delegate);
    void setVerticalFillOrder(TableFillOrder order) { m_order = order; }

    // Asks the data source for all cells again and shows the first ones.
    void reloadData();
    TableCell* cellAtIndex(unsigned index) const { return m_cells.at(index); }
    // A cell to use again; null if there is none.
    Ref<TableCell> dequeueCell() { return m_cells.dequeue(); }

protected:
    void offsetChanged() override;
    void released(bool afterDrag) override;

private:
    Weak<TableViewDataSource> m_source;
    Weak<TableViewDelegate> m_tableDelegate;
    TableFillOrder m_order = TableFillOrder::BottomUp;
    TableCells m_cells;
};

} // namespace engine
