/*
 * Keeps the touch handlers in a list sorted by priority and screen, and sends each touch event
 * through it. A handler that claims a touch in ccTouchBegan has the touch's id stored in its
 * entry, and only such entries get the later events. Handlers may add, remove or cancel while they
 * are being called: m_depth counts the running loops, and entries are erased only when it is 0. A
 * touch leaves m_touches before its last event is sent.
 */
#include "engine/touch/TouchDispatcher.h"

#include "engine/base/Log.h"
#include "engine/scene/Node.h"
#include "engine/touch/TapSeries.h"

#include <algorithm>
#include <utility>

namespace engine {

namespace {

// Finds the screen that a handler belongs to: the scene's child that contains the handler, and the child of this one,
// which can be a screen, too.
struct Screens {
    // In scene > A > B > button, the walk up from the button ends with outer = A and inner = B.
    // The scene itself has no parent and stops it. For a direct child of the scene, inner stays
    // null.
    explicit Screens(const TouchHandler* handler)
    {
        for (const auto* node = dynamic_cast<const Node*>(handler); node && node->getParent(); node = node->getParent())
            inner = std::exchange(outer, node);
    }
    const Node* outer = nullptr; // the scene's child; null if the handler has no parent
    const Node* inner = nullptr;
};

bool liesOver(const Node* screen, const Node* other)
{
    if (!screen || !other || screen == other || screen->getParent() != other->getParent())
        return false;
    if (screen->getZOrder() != other->getZOrder())
        return screen->getZOrder() > other->getZOrder();
    // With equal z-orders, the later child lies on top, so this screen lies over the other if the
    // other is found first.
    auto siblings = screen->getParent()->getChildren();
    auto first = std::ranges::find_if(siblings, [=](const Ref<Node>& child) { return child == screen || child == other; });
    return *first == other;
}

bool liesOver(const Screens& screens, const Screens& others)
{
    if (screens.outer != others.outer)
        return liesOver(screens.outer, others.outer);
    return screens.inner && others.inner && screens.inner->getZOrder() > others.inner->getZOrder();
}

} // namespace

// Skips handlers of equal priority only as long as their screens lie over the new one's. The place
// is worked out once, from the tree as it is now; a later change of z-order doesn't move the
// entry.
TouchDispatcher::Entries::iterator TouchDispatcher::placeFor(const TouchHandler* handler, int priority)
{
    auto place = std::ranges::find_if(m_entries, [priority](const Entry& other) { return other.priority >= priority; });
    const Screens screens(handler);
    while (place != m_entries.end() && place->priority == priority && liesOver(Screens(place->handler.get()), screens))
        ++place;
    return place;
}

// Passes over removed entries, so a handler that is removed and added again during a dispatch gets
// a new entry without the old claims.
TouchDispatcher::Entries::iterator TouchDispatcher::find(const TouchHandler* handler)
{
    return std::find_if(m_entries.begin(), m_entries.end(),
        [handler](const Entry& entry) { return entry.key == handler && !entry.removed && entry.handler; });
}

void TouchDispatcher::add(TouchHandler* handler, int priority, bool swallows)
{
    if (check(find(handler) == m_entries.end(), "a touch handler is registered twice"))
        m_entries.insert(placeFor(handler, priority), { Weak<TouchHandler>(handler), handler, priority, swallows });
}

void TouchDispatcher::remove(TouchHandler* handler)
{
    // Only marks the entry, since a running dispatch may still hold a pointer to it.
    for (Entry& entry : m_entries)
        entry.removed = entry.removed || entry.key == handler;
    forgetRemoved();
}

void TouchDispatcher::setPriority(TouchHandler* handler, int priority)
{
    auto entry = find(handler);
    if (entry == m_entries.end() || entry->priority == priority)
        return;
    // Splicing moves the list node itself, so pointers to the entry and its claims stay valid. If
    // placeFor returns the entry's own position, nothing moves.
    m_entries.splice(placeFor(handler, priority), m_entries, entry);
    // Set only after the search. With priorities 0, 3, 7, raising the first to 5 beforehand would
    // make placeFor find the entry itself and leave it in front of 3.
    entry->priority = priority;
}

void TouchDispatcher::setSwallows(TouchHandler* handler, bool swallows)
{
    if (auto entry = find(handler); entry != m_entries.end())
        entry->swallows = swallows;
}

void TouchDispatcher::forgetRemoved()
{
    if (m_depth == 0)
        m_entries.remove_if([](const Entry& entry) { return entry.removed || !entry.handler; });
}

void TouchDispatcher::takeFromOthers(Touch& touch, const TouchHandler* keeper)
{
    ++m_depth;
    for (Entry& entry : m_entries) {
        // The claim is erased before the handler is told, so no later event of this touch reaches
        // it.
        if (entry.removed || entry.key == keeper || std::erase(entry.claimed, touch.getId()) == 0)
            continue;
        if (Ref<TouchHandler> handler = entry.handler.lock())
            handler->ccTouchCancelled(touch);
    }
    --m_depth;
    forgetRemoved();
}

bool TouchDispatcher::isTakenAbove(const Touch& touch, const TouchHandler& handler) const
{
    const Node* own = Screens(&handler).outer;
    return std::ranges::any_of(m_entries, [&](const Entry& other) {
        return other.swallows && std::ranges::count(other.claimed, touch.getId()) > 0 && liesOver(Screens(other.handler.get()).outer, own);
    });
}

void TouchDispatcher::forgetTouches()
{
    // Each call takes its touch out of the map before any handler runs, so the loop begins afresh
    // with whatever is left.
    while (!m_touches.empty())
        cancelled(m_touches.begin()->first);
}

// Offers the touch to one handler. Returns true if later handlers must not get it.
bool TouchDispatcher::offer(Entry& entry, const Ref<Touch>& touch, Phase phase)
{
    // Holds the handler, which might otherwise be destroyed during its own callback.
    Ref<TouchHandler> handler = entry.handler.lock();
    if (!handler)
        return false;
    if (phase == Phase::Began) {
        if (!handler->ccTouchBegan(*touch))
            return false;
        entry.claimed.push_back(touch->getId());
        // Read after the callback, so that a call of setSwallows in ccTouchBegan takes effect.
        return entry.swallows;
    }
    if (std::find(entry.claimed.begin(), entry.claimed.end(), touch->getId()) == entry.claimed.end())
        return false;
    if (phase != Phase::Moved)
        std::erase(entry.claimed, touch->getId());
    // Indexed by Phase, so both have to keep the same order. Began has been dealt with above.
    static constexpr void (TouchHandler::*calls[])(Touch&)
        = { nullptr, &TouchHandler::ccTouchMoved, &TouchHandler::ccTouchEnded, &TouchHandler::ccTouchCancelled };
    auto call = calls[static_cast<int>(phase)];
    (handler.get()->*call)(*touch);
    return false;
}

void TouchDispatcher::dispatch(const Ref<Touch>& touch, Phase phase)
{
    // Handlers that are added during this loop don't get the touch.
    std::vector<Entry*> round;
    for (Entry& entry : m_entries)
        round.push_back(&entry);
    ++m_depth;
    for (Entry* entry : round) {
        // Later phases ignore the block; otherwise a handler that has claimed the touch would
        // never hear that it ends.
        if (touch->isBlocked() && phase == Phase::Began)
            break;
        if (!entry->removed && offer(*entry, touch, phase))
            break;
    }
    --m_depth;
    forgetRemoved();
}

void TouchDispatcher::began(int id, Point location)
{
    if (m_touches.contains(id))
        return;
    auto touch = make<Touch>(id, location);
    // Stored before the dispatch, so that a handler can already cancel the touch through
    // forgetTouches.
    m_touches.emplace(id, touch);
    dispatch(touch, Phase::Began);
}

void TouchDispatcher::moved(int id, Point location)
{
    auto found = m_touches.find(id);
    if (found == m_touches.end() || found->second->getLocation() == location)
        return;
    // Keeps the touch alive if a handler removes it from the map.
    Ref<Touch> touch = found->second;
    touch->moveTo(location);
    dispatch(touch, Phase::Moved);
}

void TouchDispatcher::ended(int id, Point location)
{
    auto found = m_touches.find(id);
    if (found == m_touches.end())
        return;
    Ref<Touch> touch = found->second;
    m_touches.erase(found);
    touch->moveTo(location);
    // Comes before the dispatch, so that handlers asking the series already find this tap in it.
    // Cancelled touches aren't added.
    TapSeries::instance().add(touch->getStartLocation(), location);
    dispatch(touch, Phase::Ended);
}

void TouchDispatcher::cancelled(int id)
{
    auto found = m_touches.find(id);
    if (found == m_touches.end())
        return;
    Ref<Touch> touch = found->second;
    m_touches.erase(found);
    dispatch(touch, Phase::Cancelled);
}

} // namespace engine
