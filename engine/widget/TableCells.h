#pragma once

#include "engine/scene/Node.h"

#include <deque>
#include <functional>
#include <map>

namespace engine {

// Where the first cell of an upright table lies.
enum class TableFillOrder { TopDown, BottomUp };

// A cell of a table. It knows its place as long as it is in sight.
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

// The cells of a table: a row or column of places, of which only those in sight have a cell. Cells that
// went out of sight wait to be used again.
class TableCells {
public:
    // Make gives the cell for an index; leaving is called with each cell before it leaves its parent.
    TableCells(std::function<Ref<TableCell>(unsigned)> make, std::function<void(TableCell&)> leaving)
        : m_make(std::move(make))
        , m_leaving(std::move(leaving))
    {
    }

    void layOut(const std::vector<Size>& sizes, bool isHorizontal, TableFillOrder order);
    unsigned getCount() const { return static_cast<unsigned>(m_edges.size()) - 1; }
    Size getContentSize() const;
    Point positionOf(unsigned index) const;
    // The nearest index where the place lies outside.
    unsigned indexAt(Point place) const;

    bool isEmpty() const { return m_inUse.empty(); }
    // Null where the index has no cell in sight.
    TableCell* at(unsigned index) const;
    // Gives every place within the window a cell and recycles all others.
    void show(const Rect& window, Node& parent);
    void renew(unsigned index, Node& parent);
    void recycle(unsigned index);
    void recycleAll();
    // Every cell from this index on moves up or down by one.
    void shift(unsigned from, int by);
    // The cell that has waited longest, or null.
    Ref<TableCell> dequeue();

private:
    float alongOf(Point place) const;

    std::function<Ref<TableCell>(unsigned)> m_make;
    std::function<void(TableCell&)> m_leaving;
    std::vector<float> m_edges { 0 }; // of the places, counted from the first one
    float m_breadth = 0;
    bool m_isHorizontal = false;
    TableFillOrder m_order = TableFillOrder::BottomUp;
    std::map<unsigned, Ref<TableCell>> m_inUse;
    std::deque<Ref<TableCell>> m_free;
};

} // namespace engine
