/*
 * Joins a scroller to a set of reusable cells, with a data source that supplies sizes and cells.
 * reloadData asks for the size of every cell but makes none itself; offsetChanged has cells made
 * for what is in view. The fill order and the direction are read in reloadData, so a change to
 * either needs a reload to lay the cells out anew.
 */
#include "engine/widget/TableView.h"

namespace engine {

TableView::TableView()
    : m_cells([this](unsigned index) { return m_source ? m_source->tableCellAtIndex(this, index) : nullptr; },
        [this](TableCell& cell) {
            if (m_tableDelegate)
                m_tableDelegate->tableCellWillRecycle(this, &cell);
        })
{
}

Ref<TableView> TableView::create(TableViewDataSource* source, Size viewSize) { return createNode<TableView>(source, viewSize); }

bool TableView::init(TableViewDataSource* source, Size viewSize)
{
    if (!Scroller::init(viewSize, nullptr))
        return false;
    m_source = source;
    setDirection(ScrollDirection::Vertical);
    return true;
}

void TableView::setDelegate(TableViewDelegate* delegate)
{
    m_tableDelegate = delegate;
    Scroller::setDelegate(delegate);
}

void TableView::reloadData()
{
    // This puts the old cells into the free queue, where the data source can fetch them for the
    // new content.
    m_cells.recycleAll();
    if (!m_source)
        return;
    std::vector<Size> sizes(m_source->numberOfCellsInTableView(this));
    for (unsigned index = 0; index < sizes.size(); ++index)
        sizes[index] = m_source->tableCellSizeForIndex(this, index);
    bool isHorizontal = getDirection() == ScrollDirection::Horizontal;
    m_cells.layOut(sizes, isHorizontal, m_order);
    setContainerSize(m_cells.getContentSize());
    // Cell 0 lies at the content's origin, except in a vertical table filled from the top, where
    // it lies at the upper end.
    setContentOffset({ 0, isHorizontal || m_order == TableFillOrder::BottomUp ? 0 : getMinContainerOffset().y });
}

void TableView::offsetChanged() { m_cells.show(getVisibleContent(), *getContainer()); }

void TableView::released(bool afterDrag)
{
    Point place = getVisibleContent().origin + getTouchPoint();
    bool isOnCell = Rect { {}, m_cells.getContentSize() }.contains(place); // below a short table, the view is empty
    // indexAt returns the nearest cell even for a place beyond the last one, so isOnCell has to
    // rule that out. The Ref holds the cell while the delegate runs, even if that reloads the
    // table.
    if (!afterDrag && isOnCell && m_tableDelegate)
        if (Ref<TableCell> cell = m_cells.at(m_cells.indexAt(place)))
            m_tableDelegate->tableCellTouched(this, cell.get());
    Scroller::released(afterDrag);
}

} // namespace engine
