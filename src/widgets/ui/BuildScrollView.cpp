/*
 * Shows a vertical list of cells that a producer makes from items, with a detail part that can
 * open below a cell. New cells go where m_flow says, counted from the top, while node positions
 * count from the bottom, so a change of the container's height has to move the cells too. Opening
 * and closing lock the list, slide the cells, and unlock it when the movement is over; a reset
 * that arrives meanwhile waits for that. A lazy list adds its cells in batches by timer. A rebuild
 * reuses cells by tag and keeps the player's place in the list.
 */
#include "ui/BuildScrollView.h"

#include "client/Timer.h"
#include "decor/CCFades.h"
#include "decor/TransMaker.h"
#include "engine/action/Actions.h"
#include "engine/base/Log.h"

#include <ranges>

using namespace engine;

namespace {

constexpr int menuTag = 9;
constexpr int tapItemTag = 1001;
constexpr int indicatorTag = 4;
constexpr int closedTag = 5;
// The same number as indicatorTag, but one level deeper: the indicator is a child of the cell, and
// the two marks are children of the indicator.
constexpr int openTag = 4;
constexpr int detailOffset = 10000; // A cell's tag plus this number is the tag of its detail part.
constexpr int loadTimerId = 999;
constexpr int slideTag = 8889; // tag of the actions that move cells

void showOpen(const Node& cell, bool open)
{
    if (Node* mark = cell.getChildByPath({ indicatorTag, closedTag }))
        mark->setVisible(!open);
    if (Node* mark = cell.getChildByPath({ indicatorTag, openTag }))
        mark->setVisible(open);
}

// Only the closed mark decides. A cell without that mark counts as closed, so a rebuild doesn't
// keep its detail part.
bool isOpen(const Node& cell)
{
    Node* mark = cell.getChildByPath({ indicatorTag, closedTag });
    return mark && !mark->isVisible();
}

// Both the tap item, inside the cell's menu, and the marks, inside its indicator, are two levels
// below the cell.
Node* grandparentOf(Object* object)
{
    auto* node = as<Node>(object);
    return node && node->getParent() ? node->getParent()->getParent() : nullptr;
}

using Cells = ScrollViewContentProducer::Cells;

// A cell that is in view, and the item it shows. The depth is its distance from the top of the list.
struct Row {
    int tag;
    Ref<Object> item;
    float depth;
};

// The position is taken as the cell's lower edge: in a container of height 1000, a cell of height
// 100 at 700 has the depth 200.
float depthOf(const Node& cell) { return cell.getParent()->getContentSize().height - cell.getPositionY() - cell.getContentSize().height; }

std::vector<Row> rowsBetween(float top, float bottom, const Node& list, const Cells& cells)
{
    std::vector<Row> rows;
    for (const Ref<Node>& child : list.getChildren()) {
        // A node that merely touches an edge of the range is not in view.
        if (depthOf(*child) >= bottom || depthOf(*child) + child->getContentSize().height <= top)
            continue;
        auto shown = cells.find(child->getTag());
        if (shown == cells.end()) // this may be the detail part of an open cell, which itself is out of view
            shown = cells.find(child->getTag() - detailOffset);
        // For a detail part, the row holds the depth of its cell. If both are in view the cell
        // gets two equal rows, which doesn't change the result of leastMove.
        if (const Node* cell = shown == cells.end() ? nullptr : list.getChildByTag(shown->first))
            rows.push_back({ shown->first, shown->second, depthOf(*cell) });
    }
    return rows;
}

// After a rebuild, how far the cells that were in view have moved down: the smallest movement of those that still
// exist, or 0 if none does.
float leastMove(const std::vector<Row>& rows, const Node& list, const Cells& cells)
{
    std::optional<float> least;
    for (const Row& row : rows) {
        auto now = cells.find(row.tag);
        if (now == cells.end()) // the item may have a new cell
            now = std::ranges::find(cells, row.item, &Cells::value_type::second);
        if (now == cells.end())
            continue;
        const float move = depthOf(*list.getChildByTag(now->first)) - row.depth;
        // Compares without the sign but keeps it: of the moves 80 and -30, the result is -30. A
        // single cell that went far away in the order thus doesn't take the view with it.
        if (!least || std::abs(move) < std::abs(*least))
            least = move;
    }
    return least.value_or(0);
}

} // namespace

Ref<BuildScrollView> BuildScrollView::create(Size size, const ListItems& items, ScrollViewContentProducer* producer, int offsetY,
    MenuItem::Handler handler, int initOffsetY, bool isLazy, int currentLoadIndex, int loadNodeCount, int intervalTime, int firstDelay)
{
    return create(false, 1, size, items, producer, offsetY, std::move(handler), initOffsetY, isLazy, currentLoadIndex, loadNodeCount,
        intervalTime, firstDelay);
}

Ref<BuildScrollView> BuildScrollView::create(bool isRows, int perNum, Size size, const ListItems& items,
    ScrollViewContentProducer* producer, int offsetY, MenuItem::Handler handler, int initOffsetY, bool isLazy, int currentLoadIndex,
    int loadNodeCount, int intervalTime, int firstDelay)
{
    // All settings have to be in place before build(), which already reads them to place the first
    // cells.
    auto list = make<BuildScrollView>();
    list->m_isRows = isRows;
    list->m_perNum = perNum;
    list->m_offsetY = offsetY;
    // Scaled once here, whereas m_offsetY stays unscaled and is converted in spacing().
    list->m_initOffsetY = static_cast<int>(TransMaker::transNum(static_cast<float>(initOffsetY)));
    list->m_isLazy = isLazy;
    list->m_currentLoadIndex = currentLoadIndex;
    list->m_loadNodeCount = loadNodeCount;
    list->m_intervalTime = intervalTime;
    list->m_firstDelay = firstDelay;
    list->build(size, items, producer, std::move(handler));
    return list;
}

BuildScrollView::~BuildScrollView() { client::getTimer()->remove(this); }

void BuildScrollView::build(Size size, const ListItems& items, ScrollViewContentProducer* producer, MenuItem::Handler handler)
{
    m_producer = producer;
    m_handler = std::move(handler);
    setContentSize(size);
    m_container = Node::create();
    m_scrollView = ScrollView::create(size, m_container);
    m_scrollView->setDirection(ScrollDirection::Vertical);
    addChild(m_scrollView);
    // Comes before addCells, since it raises m_currentLoadIndex to at least one batch and limits
    // it to the number of items.
    if (m_isLazy)
        setWaitLoadArray(items);
    m_flow.y = static_cast<float>(m_initOffsetY);
    addCells(items, 0, m_isLazy ? m_currentLoadIndex : items.size());
    m_scrollView->setContentOffset(m_scrollView->getMinContainerOffset());
    m_scrollView->setDelegate(this);
}

float BuildScrollView::spacing() const { return TransMaker::transNum(static_cast<float>(m_offsetY)); }

// Adds the items from first up to, but not including, last, which may be beyond the end. The
// height is adjusted once, after all of them are placed.
void BuildScrollView::addCells(const ListItems& items, std::size_t first, std::size_t last)
{
    for (std::size_t i = first; i < last && i < items.size(); ++i)
        addCell(items[i].get());
    resize(m_flow.bottom);
}

void BuildScrollView::addCell(Object* item)
{
    Ref<Node> cell = m_producer ? m_producer->createInfoNode(item) : nullptr;
    // An item for which the producer makes no cell is left out and takes no space.
    if (!cell)
        return;
    // The tag is the key in m_cells and the base for the detail part's tag, so a cell without one
    // gets the next free running number.
    if (cell->getTag() == noTag)
        cell->setTag(m_nextTag++);
    registerMenuRecursively(cell.get());
    place(*cell);
    m_container->addChild(cell);
    m_cells[cell->getTag()] = item;
    bindTapItem(*cell);
}

void BuildScrollView::bindTapItem(Node& cell)
{
    // A handler from the caller replaces the opening and closing by tap. showInfo with a tag still
    // works then, since it calls clickBuildInfo directly.
    if (auto* item = cell.getChildByPath<MenuItem>({ menuTag, tapItemTag }))
        item->setHandler(m_handler ? m_handler : MenuItem::Handler(this, &BuildScrollView::clickBuildInfo));
}

// Places a cell below the last one, measured from the container's current top. resize() then moves all cells with that
// top.
void BuildScrollView::place(Node& cell)
{
    Size size = cell.getContentSize();
    Size view = m_scrollView->getViewSize();
    float anchor = cell.isAnchorIgnoredForPosition() ? 0 : cell.getAnchorPoint().x;
    // In rows, x runs from cell to cell. Otherwise the anchor aligns the cell in the view: with
    // 0.5 it is centered.
    float x = m_isRows ? m_flow.x + size.width * anchor : view.width * anchor;
    cell.setPosition(x, m_container->getContentSize().height - m_flow.y - size.height);
    // The bottom has no spacing after it, unlike m_flow.y, and it also covers a last row that
    // isn't full.
    m_flow.bottom = std::max(m_flow.bottom, m_flow.y + size.height);
    // The free width is shared among the gaps: three cells of 180 in a view of 600 leave 60, so
    // the gaps are 30 and the cells start at 0, 210 and 420. With m_perNum 1 the condition fails,
    // so there is no division by zero.
    if (m_isRows && ++m_flow.column < m_perNum) {
        m_flow.x += size.width + (view.width - size.width * m_perNum) / (m_perNum - 1);
        return;
    }
    m_flow.column = 0;
    m_flow.x = 0;
    m_flow.y += size.height + spacing();
}

// Has to follow place() for the same cell, because it starts at m_flow.bottom, without spacing
// between the two. With the bottom at 300, a height of 120 and a spacing of 10, the detail covers
// the depths 300 to 420, and the next cell starts at 430.
void BuildScrollView::placeDetail(Node& detail)
{
    float height = detail.getContentSize().height;
    m_flow.bottom += height;
    m_flow.y = m_flow.bottom + spacing();
    detail.setPosition(0, m_container->getContentSize().height - m_flow.bottom);
}

// Changes the container's height, and moves all cells so that the list still begins at its top. The container is never
// lower than the view.
void BuildScrollView::resize(float height)
{
    height = std::max(height, viewHeight());
    // Positions count from the bottom, so when the height goes from 500 to 800, each child moves
    // up by 300 and keeps its depth. The growth is negative when the list shrinks.
    float growth = height - m_container->getContentSize().height;
    for (const Ref<Node>& child : m_container->getChildren())
        child->setPositionY(child->getPositionY() + growth);
    m_scrollView->setContainerSize({ m_scrollView->getViewSize().width, height });
}

// Here top is the depth of the view's lower edge, which keeps its meaning when the container's
// height changes. With a list of 1000, a view of 400 and top 700, the offset is -300 and the
// depths 300 to 700 are visible.
void BuildScrollView::setTopInView(float top)
{
    float lowest = m_scrollView->getMinContainerOffset().y;
    // While the player drags the list, it can be pulled a little beyond its ends.
    float pull = m_scrollView->isDragging() ? viewHeight() * m_scrollView->getInsetRatio() : 0;
    m_scrollView->setContentOffset({ 0, std::clamp(top - m_container->getContentSize().height, lowest - pull, pull) });
}

void BuildScrollView::reset(const ListItems& items, ScrollViewContentProducer* producer, MenuItem::Handler handler)
{
    // A rebuild would disturb the running movement, so it waits for resetIsMoving. A later request
    // replaces an earlier one, so only the last is carried out. The items are copied, but the
    // producer is held weakly and isn't kept alive by the wait.
    if (m_isMoving) {
        Weak<ScrollViewContentProducer> watched(producer);
        m_waitingReset = [this, items, watched, handler] { reset(items, watched.get(), handler); };
        return;
    }
    m_handler = std::move(handler);
    if (m_isLazy) {
        // shows more cells, so that new items don't push the last ones out of the list
        if (!m_waitingItems.empty() && items.size() > m_waitingItems.size())
            m_currentLoadIndex += static_cast<int>(items.size() - m_waitingItems.size());
        // Called after the index has been raised, since it decides from the index whether the
        // timer is still needed. With 20 of 50 items loaded, a new list of 53 gives 23.
        setWaitLoadArray(items);
    }
    // Keeps the producer alive during the rebuild, which calls it many times. Without a new
    // producer the present one is used, and without either the cells stay as they are.
    Ref<ScrollViewContentProducer> held(producer ? producer : m_producer.get());
    if (held)
        rebuild(m_isLazy ? getLoadArray() : items, *held);
}

void BuildScrollView::rebuild(const ListItems& items, ScrollViewContentProducer& producer)
{
    // The depths measured below have to be final ones, not those of a cell on its way.
    endSliding();
    const float top = topInView();
    const bool showsTop = top <= viewHeight() + 1; // a list at its top stays there, so that the player sees new items
    const std::vector<Row> seen = showsTop ? std::vector<Row>() : rowsBetween(top - viewHeight(), top, *m_container, m_cells);
    std::map<int, Ref<Node>> former;
    std::vector<Ref<Node>> leftOver;
    // A child whose tag is already taken can't be found by tag, so it is removed at the end.
    for (const Ref<Node>& child : m_container->getChildren())
        if (!former.emplace(child->getTag(), child).second)
            leftOver.push_back(child);
    // m_cells is filled again from the new items. Each reused cell is taken out of formerCells, so
    // hasNode sees just the cells that are still free.
    auto formerCells = std::exchange(m_cells, {});

    m_flow = { .y = static_cast<float>(m_initOffsetY) };
    for (const Ref<Object>& item : items) {
        int tag = producer.hasNode(item.get(), formerCells);
        if (tag == ScrollViewContentProducer::noCell)
            continue;
        auto cell = former.extract(tag);
        // Covers both a new item and a tag that has no node left to reuse, for instance because an
        // earlier item took it. Both get a new cell.
        if (tag == ScrollViewContentProducer::newCell || !check(!cell.empty(), "a list is told to use a cell that it doesn't have")) {
            addCell(item.get());
            continue;
        }
        m_cells[tag] = item;
        formerCells.erase(tag);
        auto detail = former.find(tag + detailOffset);
        // The detail part of a cell that is shown as closed stays in former, and is removed with
        // the rest.
        bool keepsDetail = detail != former.end() && isOpen(*cell.mapped());
        reuse(item.get(), *cell.mapped(), keepsDetail ? detail->second.get() : nullptr, producer);
        if (keepsDetail)
            former.erase(detail);
    }
    // What is left are cells without an item and detail parts without an open cell. The list of
    // references keeps the nodes alive, and removing them doesn't disturb a loop over the
    // container's children.
    for (const auto& [tag, node] : former)
        leftOver.push_back(node);
    for (const Ref<Node>& node : leftOver) {
        unregisterMenuRecursively(node.get());
        node->removeFromParent();
    }
    // The height comes first, because the limits for the offset depend on it. If three new cells
    // of 100, spacing included, appear above the view, top goes from 700 to 1000 and the same
    // cells stay visible.
    resize(m_flow.bottom);
    setTopInView(top + leastMove(seen, *m_container, m_cells));
}

// Makes this node the last to be drawn of the siblings with its z-order. Called for the rows from top to bottom,
// so that a part that opens upwards covers the rows above.
static void drawLast(Node& node)
{
    int zOrder = node.getZOrder();
    node.setZOrder(zOrder + 1);
    node.setZOrder(zOrder);
}

void BuildScrollView::reuse(Object* item, Node& cell, Node* detail, ScrollViewContentProducer& producer)
{
    drawLast(cell);
    // Menus are registered again, since the producer may replace them while it updates the cell.
    unregisterMenuRecursively(&cell);
    producer.flashNode(item, &cell);
    registerMenuRecursively(&cell);
    // Placed after the update, since flashNode may change the cell's height.
    place(cell);
    if (!detail)
        return;
    drawLast(*detail);
    m_scrollView->unregisterMenuRecursively(detail); // but not its sliders, so that they go on following the player's finger
    producer.flashContentNode(item, detail);
    registerMenuRecursively(detail);
    placeDetail(*detail);
}

void BuildScrollView::setWaitLoadArray(const ListItems& items)
{
    m_waitingItems = items;
    // At least one batch is shown at once. With batches of 5 and a list of 3 items, the index
    // becomes 5, no timer starts, and the index is then limited to 3.
    m_currentLoadIndex = std::max(m_currentLoadIndex, m_loadNodeCount);
    // Without this, a second call would leave two timers loading the same list.
    client::getTimer()->remove(this, loadTimerId);
    if (m_currentLoadIndex < static_cast<int>(items.size()))
        client::getTimer()->add({ this, loadTimerId, nullptr, m_intervalTime, client::TimerEvent::endless, m_firstDelay, false });
    else
        m_currentLoadIndex = static_cast<int>(items.size());
}

ListItems BuildScrollView::getLoadArray() const
{
    ListItems items = m_waitingItems;
    // The limit matters, because resize would fill a longer list with null items.
    items.resize(std::min<std::size_t>(items.size(), m_currentLoadIndex));
    return items;
}

void BuildScrollView::onTimer(client::TimerEvent& event)
{
    // A tick during a movement is skipped without loss: the timer repeats, and a later tick loads
    // the batch.
    if (event.id != loadTimerId || m_isMoving)
        return;
    auto loaded = static_cast<std::size_t>(m_currentLoadIndex);
    m_currentLoadIndex += m_loadNodeCount;
    // With 20 of 23 items loaded and batches of 5, the index goes to 25 and is set back to 23. The
    // timer ends, and the items 20 to 22 are added below.
    if (m_currentLoadIndex >= static_cast<int>(m_waitingItems.size())) {
        m_currentLoadIndex = static_cast<int>(m_waitingItems.size());
        client::getTimer()->remove(this, loadTimerId);
    }
    // Taken before the list grows, so that the same cells remain in view.
    float top = topInView();
    addCells(m_waitingItems, loaded, m_currentLoadIndex);
    setTopInView(top);
}

Node* BuildScrollView::detailOf(const Node& cell) const { return m_container->getChildByTag(cell.getTag() + detailOffset); }

// Stops the scrolling and the player's touches, which would compete with the movement. Calling it
// again while locked does no harm; each path that locks has to end in resetIsMoving.
void BuildScrollView::lock()
{
    m_isMoving = true;
    m_scrollView->stopAnimatedScroll();
    m_scrollView->setTouchEnabled(false);
}

void BuildScrollView::resetIsMoving()
{
    m_isMoving = false;
    m_scrollView->setTouchEnabled(true);
    // m_isMoving is already false here, otherwise the waiting reset would just put itself back in
    // the queue.
    if (auto waiting = std::exchange(m_waitingReset, nullptr))
        waiting();
    // Cleared after the waiting reset, whose endSliding may still need the target to finish the
    // scrolling.
    m_slidesTo.reset();
}

void BuildScrollView::clickBuildInfo(Object* sender)
{
    Node* cell = grandparentOf(sender);
    if (m_isMoving || !cell)
        return;
    bool open = isOpen(*cell);
    // Passes on the mark that is visible now, from which showInfo and hideInfo find the cell
    // again. A cell without that mark doesn't react.
    if (Node* indicator = cell->getChildByPath({ indicatorTag, open ? openTag : closedTag }))
        open ? hideInfo(indicator) : showInfo(indicator);
}

// Acts like a tap, so it closes a cell that is already open.
void BuildScrollView::showInfo(int tag)
{
    if (Node* cell = getInfoBuild(tag))
        clickBuildInfo(cell->getChildByPath({ menuTag, tapItemTag }));
}

void BuildScrollView::showInfo(Object* indicator)
{
    Ref<Node> cell = grandparentOf(indicator);
    if (!cell || m_isMoving)
        return;
    // The detail part is already there, so just the marks are corrected.
    if (detailOf(*cell))
        return showOpen(*cell, true);
    // Locked before the producer is called, so that a reset from inside that call waits.
    lock();
    auto item = m_cells.find(cell->getTag());
    Ref<Node> detail = m_producer && item != m_cells.end() ? m_producer->createContentNode(Ref<Object>(item->second).get(), this) : nullptr;
    // Without a detail part nothing moves, but the list has to be unlocked again.
    if (!detail)
        return resetIsMoving();
    showOpen(*cell, true);
    registerMenuRecursively(detail.get());

    // The detail part first uses the empty space below the last cell. If that isn't enough, the list grows.
    float height = detail->getContentSize().height;
    // For a detail part of 200 with 50 free below the last cell, the list grows by 150. This cell
    // and those above move up by 150, the ones below move down by 50, and between them is a gap of
    // 200.
    float cellY = cell->getPositionY();
    float room = std::max(getBottomNode()->getPositionY(), 0.f);
    float growth = std::max(height - room, 0.f);
    // Called before the detail part is added, which therefore doesn't slide along.
    slide(cellY, growth, growth - height);
    m_flow.y += height;
    m_flow.bottom += height;
    // Sets the size directly instead of using resize(), which would move the cells a second time.
    m_scrollView->setContainerSize({ m_scrollView->getViewSize().width, m_container->getContentSize().height + growth });
    float detailY = cellY + growth - height;
    detail->setPosition(0, detailY);
    m_container->addChild(detail, 0, cell->getTag() + detailOffset);
    // Stays invisible while the cells make room; openingDone fades it in.
    CCFades::setOpacity(detail.get(), 0);
    if (growth > 0) {
        // Scrolls so that the cell is at the top of the view. With m_subSetEnd, the end of a detail part that is too tall is at
        // the bottom instead.
        float slack = viewHeight() - cell->getContentSize().height - height - static_cast<float>(m_initOffsetY);
        // In a view of 600, with a cell of 100, a detail part of 400 and no initial offset, the
        // slack is 100: the detail part ends 100 above the view's bottom, and the cell is at the
        // top. With a detail part of 550 the slack is -50, which m_subSetEnd raises to 0.
        scrollTo((m_subSetEnd ? std::max(slack, 0.f) : slack) - detailY);
    }
    m_opening = detail;
    afterSliding(&BuildScrollView::openingDone);
}

void BuildScrollView::openingDone()
{
    Ref<Node> detail = m_opening.lock();
    // Without a detail part or without animation there is nothing to fade, so the list is unlocked
    // at once. Otherwise it stays locked during the fade as well, twice m_aniTime in all.
    if (!detail || m_aniTime <= 0) {
        if (detail)
            CCFades::updateChildren(255, detail.get());
        resetIsMoving();
        showInfoCallFunc();
        return;
    }
    detail->runAction(sequence(
        CCFadesIn::create(m_aniTime, 0, 255), call(this, &BuildScrollView::resetIsMoving), call(this, &BuildScrollView::showInfoCallFunc)));
}

void BuildScrollView::hideInfo(Object* indicator)
{
    Ref<Node> cell = grandparentOf(indicator);
    if (!cell || m_isMoving)
        return;
    showOpen(*cell, false);
    if (Node* detail = detailOf(*cell))
        hideInfo(detail->getTag());
}

// Takes the tag of the detail part, not of the cell: 10012 for the cell 12.
void BuildScrollView::hideInfo(int detailTag)
{
    Ref<Node> detail = getInfoBuild(detailTag);
    if (!detail || m_isMoving)
        return;
    lock();
    if (m_aniTime <= 0)
        removeNode(detail.get());
    else
        detail->runAction(sequence(CCFadesOut::create(m_aniTime, 0, 255), call(this, &BuildScrollView::removeNode)));
}

void BuildScrollView::removeNode(Object* node)
{
    Ref<Node> detail(as<Node>(node));
    // A detail part that has already left the list must not change the heights again.
    if (!detail || detail->getParent() != m_container.get())
        return;
    lock();
    float height = detail->getContentSize().height;
    Node* cell = getInfoBuild(detail->getTag() - detailOffset);
    // If the cell no longer exists, the upper edge of the detail part is the border between the
    // nodes above and below.
    float cellY = cell ? cell->getPositionY() : detail->getPositionY() + height;
    float cellHeight = cell ? cell->getContentSize().height : 0;
    unregisterMenuRecursively(detail.get());
    detail->removeFromParent();

    float before = m_container->getContentSize().height;
    // The container shrinks no further than the view, and the cells below make up the rest. In a
    // view of 600, closing 200 in a list of 700 leaves 600: the upper cells move down by 100 and
    // the lower ones up by 100.
    float after = std::max(before - height, viewHeight());
    slide(cellY, after - before, height - (before - after));
    m_flow.y -= height;
    m_flow.bottom -= height;
    m_scrollView->setContainerSize({ m_scrollView->getViewSize().width, after });
    // The cell stays in place on the screen, unless the list has become too short for that.
    scrollTo(cellY - height + cellHeight > viewHeight() ? m_scrollView->getContentOffset().y + height : 0);
    afterSliding(&BuildScrollView::closingDone);
    // Reported for a list that was taller than the view. With animation this comes while the cells
    // are still sliding, without it after closingDone.
    if (before > viewHeight())
        tell(&BuildScrollViewDelegate::closeInfo1);
}

void BuildScrollView::closingDone()
{
    resetIsMoving();
    hideEnd();
}

// Moves all cells at the height fromY or above by one distance, and the cells below by another.
void BuildScrollView::slide(float fromY, float above, float below)
{
    for (const Ref<Node>& child : m_container->getChildren()) {
        // The cell at fromY itself belongs to the upper part. The exact comparison works because
        // the callers read fromY from that cell.
        float way = child->getPositionY() >= fromY ? above : below;
        if (m_aniTime <= 0)
            child->setPositionY(child->getPositionY() + way);
        else if (way != 0)
            child->runAction(moveBy(m_aniTime, { 0, way }))->setTag(slideTag);
    }
}

// Ends all movements at once: cells and list jump to their final positions.
void BuildScrollView::endSliding()
{
    for (const Ref<Node>& child : m_container->getChildren())
        if (Ref<Action> way { child->getActionByTag(slideTag) }) {
            // The last step of the move puts the cell at its final position, so stopping it
            // afterwards loses nothing.
            way->update(1);
            child->stopAction(way.get());
        }
    if (m_slidesTo)
        m_scrollView->setContentOffset(*std::exchange(m_slidesTo, {}));
}

void BuildScrollView::scrollTo(float offsetY)
{
    // The new container size has to be set before, since the lowest offset depends on it.
    Point offset { m_scrollView->getContentOffset().x, std::clamp(offsetY, m_scrollView->getMinContainerOffset().y, 0.f) };
    if (m_aniTime <= 0)
        m_scrollView->setContentOffset(offset);
    else
        m_scrollView->setContentOffsetInDuration(*(m_slidesTo = offset), m_aniTime);
}

// Runs on the list itself rather than on a cell. Without animation, next is called right here,
// before the caller's remaining lines.
void BuildScrollView::afterSliding(void (BuildScrollView::*next)())
{
    if (m_aniTime <= 0)
        (this->*next)();
    else
        runAction(sequence(delay(m_aniTime), call(this, next)));
}

void BuildScrollView::tell(void (BuildScrollViewDelegate::*event)(BuildScrollView*))
{
    // The reference keeps the delegate alive during the call, even if the call makes its owner
    // drop it.
    if (Ref<BuildScrollViewDelegate> delegate = m_delegate.lock())
        (delegate.get()->*event)(this);
}

// Returns the highest or lowest node. If several are at the same height, returns the one that was added last.
template <class Further> Node* BuildScrollView::outermostNode(Further isFurther) const
{
    Node* outermost = nullptr;
    // Children with a negative tag are left out. Going backwards with a strict comparison is what
    // lets the last added win a tie.
    for (const Ref<Node>& child : m_container->getChildren() | std::views::reverse)
        if (child->getTag() >= 0 && (!outermost || isFurther(child->getPositionY(), outermost->getPositionY())))
            outermost = child.get();
    return outermost;
}

Node* BuildScrollView::getTopNode() const { return outermostNode(std::greater()); }

Node* BuildScrollView::getBottomNode() const { return outermostNode(std::less()); }

// Counts from 1 and needs nodes of equal height. With a height of 100 and a spacing of 10, the
// third is 220 below the top one: 220 / 110 is 2, which is index 3. If no node fits exactly, the
// result is null.
Node* BuildScrollView::getNodeByIndex(int index) const
{
    // Null if no child has a tag of 0 or more, but then the loop skips each child before using it.
    Node* top = getTopNode();
    for (const Ref<Node>& child : m_container->getChildren() | std::views::reverse) {
        if (child->getTag() < 0)
            continue;
        float rows = std::trunc(top->getPositionY() - child->getPositionY()) / (child->getContentSize().height + spacing());
        if (rows == static_cast<float>(index - 1))
            return child.get();
    }
    return nullptr;
}

// Open detail parts count too, with spacing. An initial offset of 20 and three cells of 100 with a
// spacing of 10 give 340.
float BuildScrollView::getTotalNodeHeight() const
{
    auto total = static_cast<float>(m_initOffsetY);
    for (const Ref<Node>& child : m_container->getChildren())
        if (child->getTag() >= 0)
            total += child->getContentSize().height + (child == m_container->getChildren().front() ? 0 : spacing());
    return total;
}

// Of the children with the tags 4 and 5, shows the hidden one and hides the other.
static void turnOver(Node* parent)
{
    // Each part is flipped on its own, so the two have to start in opposite states.
    for (int part : { openTag, closedTag })
        if (Node* node = parent ? parent->getChildByTag(part) : nullptr)
            node->setVisible(!node->isVisible());
}

void BuildScrollView::changeButtonState(int tag)
{
    if (Node* cell = getInfoBuild(tag))
        turnOver(cell->getChildByTag(indicatorTag));
}

// Here the two parts are direct children of the cell, not of its indicator.
void BuildScrollView::changeProductStat(int tag) { turnOver(getInfoBuild(tag)); }

void BuildScrollView::setInfoNodeEnable(int tag, bool enabled)
{
    Node* cell = getInfoBuild(tag);
    if (auto* item = cell ? cell->getChildByPath<MenuItem>({ menuTag, tapItemTag }) : nullptr)
        item->setEnabled(enabled);
}

Ref<MenuItemSprite> BuildScrollView::createMenuItem(Node* cell)
{
    auto area = Node::create();
    area->setContentSize(cell->getContentSize());
    auto item = MenuItemSprite::create(area, area);
    item->setAnchorPoint(0, 0);
    // With this tag bindTapItem finds the item, so it has to be added before the cell joins the
    // list. Without a menu in the cell, the item is returned unattached.
    if (Node* menu = cell->getChildByTag(menuTag))
        menu->addChild(item, 0, tapItemTag);
    return item;
}

MenuItem::Handler BuildScrollView::onResolveCCBCCMenuItemSelector(std::string_view name)
{
    using Tapped = void (BuildScrollView::*)(Object*);
    // The casts choose the versions that take the sender, since both names also have one that
    // takes a tag.
    return handlerNamed(name,
        { { "showInfo", { this, static_cast<Tapped>(&BuildScrollView::showInfo) } },
            { "hideInfo", { this, static_cast<Tapped>(&BuildScrollView::hideInfo) } } });
}
