#pragma once

#include "engine/touch/Touch.h"

#include <list>
#include <map>
#include <vector>

namespace engine {

// Hands touches to their handlers by priority, the lowest number first; of equal priorities the one registered
// last, unless its screen lies under the other's. A handler that swallows keeps a claimed touch from all that would
// come after it.
class TouchDispatcher {
public:
    void add(TouchHandler* handler, int priority, bool swallows);
    void remove(TouchHandler* handler);
    // The handler keeps the touches that it has claimed.
    void setPriority(TouchHandler* handler, int priority);
    // Also counts for the touch that the handler is being asked about.
    void setSwallows(TouchHandler* handler, bool swallows);

    // All other handlers that have claimed the touch lose it and get touch-cancelled.
    void takeFromOthers(Touch& touch, const TouchHandler* keeper);
    // Every touch that is down gets cancelled; whoever waits for its end would wait for good.
    void forgetTouches();

    // From the window. An id names a finger.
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

    Entries m_entries; // in the order in which they are asked
    std::map<int, Ref<Touch>> m_touches;
    int m_depth = 0;
};

} // namespace engine
