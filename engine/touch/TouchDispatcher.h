#pragma once

#include "engine/touch/Touch.h"

#include <list>
#include <map>
#include <vector>

namespace engine {

// Offers touches to their handlers, the lowest priority number first. Among equal priorities, the handler that was
// added last comes first, unless its screen lies under the other's. If a handler that swallows claims a touch, later
// handlers don't get it.
class TouchDispatcher {
public:
    void add(TouchHandler* handler, int priority, bool swallows);
    void remove(TouchHandler* handler);
    // Changes a handler's priority; it keeps the touches that it has claimed.
    void setPriority(TouchHandler* handler, int priority);
    // Sets whether the touches that the handler claims are kept from later handlers. Also counts for the touch that it
    // is just being offered.
    void setSwallows(TouchHandler* handler, bool swallows);

    // Sends ccTouchCancelled to all other handlers that have claimed the touch, and gives them none of its later
    // events.
    void takeFromOthers(Touch& touch, const TouchHandler* keeper);
    // Whether a screen that lies over the handler's own one has taken the touch for itself. The handler may be asked before it.
    bool isTakenAbove(const Touch& touch, const TouchHandler& handler) const;
    // Cancels every touch that is down. Otherwise handlers would wait for ever for touches to end.
    void forgetTouches();

    // Called by the window. The id identifies a finger.
    void began(int id, Point location);
    void moved(int id, Point location);
    void ended(int id, Point location);
    void cancelled(int id);

private:
    struct Entry {
        Weak<TouchHandler> handler;
        const TouchHandler* key = nullptr;
        int priority = 0;
        bool swallows = false;
        bool removed = false;
        std::vector<int> claimed;
    };
    enum class Phase { Began, Moved, Ended, Cancelled };

    using Entries = std::list<Entry>;

    Entries::iterator placeFor(const TouchHandler* handler, int priority);
    Entries::iterator find(const TouchHandler* handler);
    void dispatch(const Ref<Touch>& touch, Phase phase);
    bool offer(Entry& entry, const Ref<Touch>& touch, Phase phase);
    void forgetRemoved();

    Entries m_entries; // the handlers, in the order in which they are asked
    std::map<int, Ref<Touch>> m_touches;
    int m_depth = 0;
};

} // namespace engine
