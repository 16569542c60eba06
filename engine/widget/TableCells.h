#pragma once

#include "engine/scene/Node.h"

#include <deque>
#include <functional>
#include <map>

namespace engine {

// Whether the first cell of a vertical table lies at the top or at the bottom.
enum class TableFillOrder { TopDown, BottomUp };

// A cell of a table. It knows its index while it is in use.
class TableCell : public Node {
public:
    static constexpr unsigned noIndex = ~0u;

    static Ref<TableCell> create() { return createNode<TableCell>(); }

    unsigned getIdx() const { return m_index; }
    void setIdx(unsigned index) { m_index = index; }
    virtual void reset() { m_index = noIndex; }

private:
    unsigned m_index = noIndex;
};

// The cells of a table. The table has a row or column of places, but only those in sight have a cell. Cells that went
// out of sight are kept to be used again.
class TableCells {
public:
    // `make` returns the cell for an index; `leaving` is called with each cell before it is removed from its parent.
    TableCells(std::function<Ref<TableCell>(unsigned)> make, std::function<void(TableCell&)> leaving)
        : m_make(std::move(make))
        , m_leaving(std::move(leaving))
    {
    }

    void layOut(const std::vector<Size>& sizes, bool isHorizontal, TableFillOrder order);
    unsigned getCount() const { return static_cast<unsigned>(m_edges.size()) - 1; }
    Size getContentSize() const;
    Point positionOf(unsigned index) const;
    // The index of the cell at this place; if there is none, the nearest one.
    unsigned indexAt(Point place) const;

    bool isEmpty() const { return m_inUse.empty(); }
    // The cell with this index; null if it is out of sight.
    TableCell* at(unsigned index) const;
    // Gives every index within the window a cell and recycles all other cells.
    void show(const Rect& window, Node& parent);
    void renew(unsigned index, Node& parent);
    void recycle(unsigned index);
    void recycleAll();
    // Adds a number to the index of each cell from this one on, since cells were inserted or removed.
    void shift(unsigned from, int by);
    // The unused cell that has waited longest, or null.
    Ref<TableCell> dequeue();

private:
    float alongOf(Point place) const;

    std::function<Ref<TableCell>(unsigned)> m_make;
    std::function<void(TableCell&)> m_leaving;
    std::vector<float> m_edges { 0 }; // where each place begins, counted from the first one; the last entry is the end
    float m_breadth = 0;
    bool m_isHorizontal = false;
    TableFillOrder m_order = TableFillOrder::BottomUp;
    std::map<unsigned, Ref<TableCell>> m_inUse;
    std::deque<Ref<TableCell>> m_free;
};

} // namespace engine
