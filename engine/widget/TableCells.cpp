/*
 * Maps positions along a row or column to cell indexes, and keeps cells just for the indexes in
 * view. layOut builds the running edges on which positionOf and indexAt rely, so it comes before
 * show. From show, a cell passes through recycle into the free queue, where the maker can fetch it
 * with dequeue, and through renew back into use.
 */
#include "engine/widget/TableCells.h"

namespace engine {

void TableCells::layOut(const std::vector<Size>& sizes, bool isHorizontal, TableFillOrder order)
{
    m_isHorizontal = isHorizontal;
    m_order = order;
    m_breadth = 0;
    m_edges = { 0 };
    for (Size size : sizes) {
        m_edges.push_back(m_edges.back() + (isHorizontal ? size.width : size.height));
        m_breadth = std::max(m_breadth, isHorizontal ? size.height : size.width);
    }
    for (const auto& [index, cell] : m_inUse)
        if (index < getCount())
            cell->setPosition(positionOf(index));
}

Size TableCells::getContentSize() const { return m_isHorizontal ? Size { m_edges.back(), m_breadth } : Size { m_breadth, m_edges.back() }; }

Point TableCells::positionOf(unsigned index) const
{
    if (m_isHorizontal)
        return { m_edges[index], 0 };
    // Sizes 10, 20 and 30 give the edges 0, 10, 30 and 60. Filled from the top, cell 0 lies at 60
    // - 10 = 50 and cell 2 at 0.
    return { 0, m_order == TableFillOrder::BottomUp ? m_edges[index] : m_edges.back() - m_edges[index + 1] };
}

float TableCells::alongOf(Point place) const
{
    if (m_isHorizontal)
        return place.x;
    return m_order == TableFillOrder::BottomUp ? place.y : m_edges.back() - place.y;
}

unsigned TableCells::indexAt(Point place) const
{
    if (getCount() == 0)
        return 0;
    auto after = std::upper_bound(m_edges.begin(), m_edges.end(), alongOf(place));
    // With the edges 0, 10, 30 and 60, a place at 10 belongs to cell 1, as upper_bound goes past
    // equal edges. A place at 60 gives 3 and is clamped to 2; one at -5 is clamped to 0.
    return static_cast<unsigned>(std::clamp<std::ptrdiff_t>(after - m_edges.begin() - 1, 0, getCount() - 1));
}

TableCell* TableCells::at(unsigned index) const
{
    auto found = m_inUse.find(index);
    return found == m_inUse.end() ? nullptr : found->second.get();
}

void TableCells::show(const Rect& window, Node& parent)
{
    unsigned first = indexAt(window.origin);
    unsigned last = indexAt({ window.right(), window.top() });
    // In a table filled from the top, the window's lower corner has the higher index.
    if (first > last)
        std::swap(first, last);
    // recycle erases from m_inUse, which would break a loop over that map, so the indexes are
    // gathered first. Recycling comes before renewing so that the freed cells can be used at once.
    std::vector<unsigned> outside;
    for (const auto& [index, cell] : m_inUse)
        if (index < first || index > last || index >= getCount())
            outside.push_back(index);
    for (unsigned index : outside)
        recycle(index);
    for (unsigned index = first; index <= last && index < getCount(); ++index)
        if (!at(index))
            renew(index, parent);
}

void TableCells::renew(unsigned index, Node& parent)
{
    recycle(index);
    Ref<TableCell> cell = m_make(index);
    // positionOf may read the edge after the index, so an index past the end stops here. Without a
    // cell the place stays empty, and the next show asks for it again.
    if (!cell || index >= getCount())
        return;
    cell->setAnchorPoint(0, 0);
    cell->setPosition(positionOf(index));
    cell->setIdx(index);
    m_inUse[index] = cell;
    if (cell->getParent() != &parent)
        parent.addChild(cell);
}

void TableCells::recycle(unsigned index)
{
    auto found = m_inUse.find(index);
    if (found == m_inUse.end())
        return;
    Ref<TableCell> cell = found->second;
    m_inUse.erase(found);
    // The callback can still read the cell's index, since reset comes later, but at no longer
    // finds the cell.
    m_leaving(*cell);
    cell->removeFromParent();
    cell->reset();
    m_free.push_back(cell);
}

void TableCells::recycleAll()
{
    while (!m_inUse.empty())
        recycle(m_inUse.begin()->first);
}

void TableCells::shift(unsigned from, int by)
{
    std::map<unsigned, Ref<TableCell>> moved;
    for (const auto& [index, cell] : m_inUse) {
        // A negative number works through unsigned wrap-around: 5 and -1 give 4. Cells at removed
        // indexes must be recycled before, or two cells would land on one index.
        unsigned place = index >= from ? index + by : index;
        cell->setIdx(place);
        moved[place] = cell;
    }
    m_inUse = std::move(moved);
}

Ref<TableCell> TableCells::dequeue()
{
    if (m_free.empty())
        return nullptr;
    Ref<TableCell> cell = m_free.front();
    m_free.pop_front();
    return cell;
}

} // namespace engine
