/*
 * Lays out equally large pages in a scrolled container and moves that container from page to page.
 * layOut() takes the count and size from the data source and sets the offset, and offsetChanged()
 * lets m_cells show the pages in view. A drag ends in released(), a turn by button goes through
 * flip(); the motion that either starts ends in scrollOver(), which updates the index and tells
 * the delegate. Until then, isMoving() holds off further drags and turns.
 */
#include "decor/FlipTableView.h"

#include "engine/action/Actions.h"

using namespace engine;

namespace {
constexpr float roundingError = 0.5f; // points by which an offset may differ from a page's edge
} // namespace

FlipTableView::FlipTableView()
    : m_cells([this](unsigned index) { return m_source->tableCellAtIndex(this, index); },
        [this](TableCell& cell) { unregisterMenuRecursively(&cell); })
{
}

Ref<FlipTableView> FlipTableView::create(FlipTableViewDataSource* source, Size viewSize, const Ref<Node>& container)
{
    return createNode<FlipTableView>(source, viewSize, container);
}

bool FlipTableView::init(FlipTableViewDataSource* source, Size viewSize, const Ref<Node>& container)
{
    if (!ScrollView::init(viewSize, container))
        return false;
    // Vertical is only the start value. Stopping at whole pages needs the horizontal direction,
    // since released() does nothing otherwise.
    setDirection(ScrollDirection::Vertical);
    setInsetRatio(0);
    m_source = source;
    return true;
}

void FlipTableView::setVerticalFillOrder(FlipTableViewVerticalFillOrder order)
{
    if (m_order == order)
        return;
    m_order = order;
    if (!m_cells.isEmpty())
        reloadData();
}

void FlipTableView::layOut()
{
    if (!m_source)
        return;
    std::vector<Size> sizes(m_source->numberOfCellsInTableView(this), m_source->cellSizeForTable(this));
    m_cells.layOut(sizes, isHorizontal(), m_order);
    setContainerSize(m_cells.getContentSize());

    const Point lowest = getMinContainerOffset();
    Point offset = getContentOffset();
    auto direction = static_cast<int>(getDirection());
    // A new direction makes the old offset meaningless, so the table goes to its start. This
    // includes the first layout, as m_oldDirection begins at -1.
    if (std::exchange(m_oldDirection, direction) != direction)
        offset = { 0, isHorizontal() ? 0 : lowest.y };
    else // keeps the offset, unless there are fewer pages than before
        offset = { std::max(offset.x, std::min(lowest.x, 0.f)), std::max(offset.y, std::min(lowest.y, 0.f)) };
    // Keeps the index within the pages left: with index 4 and only three pages now, it becomes 2.
    // An empty table gets 0.
    m_currentIndex = std::min(m_currentIndex, std::max(static_cast<int>(m_cells.getCount()) - 1, 0));
    setContentOffset(offset); // also adds the pages that are in view now
}

void FlipTableView::reloadData()
{
    m_cells.recycleAll();
    layOut();
}

bool FlipTableView::hasIndex(unsigned index) const { return m_source && index < m_cells.getCount(); }

void FlipTableView::updateCellAtIndex(unsigned index)
{
    if (hasIndex(index))
        m_cells.renew(index, *getContainer());
}

void FlipTableView::insertCellAtIndex(unsigned index)
{
    // Asks the source and not hasIndex(), because m_cells doesn't know the new page yet. With
    // three pages laid out, a fourth at index 3 would be refused.
    if (!m_source || index >= m_source->numberOfCellsInTableView(this))
        return;
    m_cells.shift(index, 1);
    layOut();
}

void FlipTableView::removeCellAtIndex(unsigned index)
{
    if (!hasIndex(index))
        return;
    // The page has to go before the later ones move down by one, as the next page takes over its
    // index.
    m_cells.recycle(index);
    m_cells.shift(index, -1);
    layOut();
}

void FlipTableView::offsetChanged()
{
    if (m_source && m_cells.getCount() > 0)
        m_cells.show(getVisibleContent(), *getContainer());
}

// The flag alone isn't enough: if the action is stopped early, scrollOver() isn't called, and the
// flag would block the table for good.
bool FlipTableView::isMoving() const { return m_moving && getContainer()->getRunningActionCount() > 0; }

void FlipTableView::ccTouchMoved(Touch& touch)
{
    if (!isMoving())
        ScrollView::ccTouchMoved(touch);
}

void FlipTableView::released(bool afterDrag)
{
    if (!afterDrag || !isHorizontal() || !hasIndex(0))
        return;
    float shift = snapShift();
    if (shift == 0)
        return;
    m_moving = true;
    getContainer()->runAction(sequence(easeSineOut(moveBy(0.2f, { shift, 0 })), call(this, &FlipTableView::scrollOver)));
}

// How far the content has to move after a drag until a whole page is in view. A quick drag turns the page; after a slow
// one, the table moves to the nearer page, after a cancelled one to the left page.
float FlipTableView::snapShift() const
{
    constexpr float flick = 3;
    float width = m_source->cellSizeForTable(const_cast<FlipTableView*>(this)).width;
    float x = getContentOffset().x;
    float last = getScrollDistance().x;
    // With pages 320 wide and x = -400, this is 80. Going back moves the content by 80 to -320,
    // going on moves it by 80 - 320 = -240 to -640.
    float back = std::fmod(-x, width); // distance to the left edge of the page on the left
    // At x = -639.8 the remainder is 319.8, although the page at -640 is practically reached. Zero
    // prevents a return by almost a whole page.
    if (width - back < roundingError)
        back = 0;
    bool goesBack = last > flick || last == 0 || (last >= -flick && back < width / 2);
    if (goesBack)
        return last != 0 && x >= getMaxInset().x ? 0 : back;
    return x <= getMinInset().x ? 0 : back - width;
}

void FlipTableView::flip(int pages, float duration, float rate)
{
    if (pages == 0 || isMoving() || !hasIndex(0))
        return;
    Size size = m_source->cellSizeForTable(this);
    Point step = isHorizontal() ? Point { 1, 0 } : Point { 0, 1 };
    float length = isHorizontal() ? size.width : size.height;
    // Calculated before the shift by one point below, so that this shift doesn't change where the
    // turn ends. From -320, two pages of 320 forward lead to -960.
    Point target = getContentOffset() - step * (length * static_cast<float>(pages));
    // moves by one point, so that the neighbouring page is created
    setContentOffset(getContentOffset() - step * (pages > 0 ? 1.f : -1.f));
    m_moving = true;
    getContainer()->runAction(sequence(easeIn(moveTo(duration, target), rate), call(this, &FlipTableView::finishFlip)));
}

void FlipTableView::finishFlip()
{
    stopAnimatedScroll();
    // Shows the pages at the resting place before the delegate is told.
    offsetChanged();
    scrollOver();
}

void FlipTableView::scrollOver()
{
    m_moving = false;
    if (!hasIndex(0))
        return;
    Rect shown = getVisibleContent();
    bool topDown = !isHorizontal() && m_order == FlipTableViewVerticalFillOrder::TopDown;
    // The point lies half a point inside the view, so that a small rounding error doesn't select
    // the page before. With pages 320 wide, a left edge of 319.8 gives 320.3, which is on page 1.
    Point corner { shown.left() + roundingError, topDown ? shown.top() - roundingError : shown.bottom() + roundingError };
    m_currentIndex = static_cast<int>(m_cells.indexAt(corner));
    if (Ref<FlipTableViewDelegate> delegate = m_tableDelegate.lock())
        delegate->scrollOver(this);
}
