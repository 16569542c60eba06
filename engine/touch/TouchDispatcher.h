#pragma once

#include "engine/touch/Touch.h"

#include <list>
#include <map>

namespace engine {

// Hands touches to their handlers. All-at-once handlers come first, then the one-at-a-time handlers by
// priority, the lowest number first; of equal priorities the one registered last. A handler that
// swallows keeps a claimed touch from all that would come after it.
class TouchDispatcher {
public:
    void add(TouchHandler* handler, int priority, bool swallows);
    void addAllAtOnce(TouchHandler* handler, int priority);
    void remove(TouchHandler* handler);
    void setPriority(TouchHandler* handler, int priority);
    // Also counts for the touch that the handler is being asked about.
    void setSwallows(TouchHandler* handler, bool swallows);
    bool isRegistered(const TouchHandler* handler) const;

    // All other handlers that have claimed the touch lose it and get touch-cancelled.
    void takeFromOthers(Touch& touch, const TouchHandler* keeper);
    // Every touch that is down gets cancelled; whoever waits for its end would wait for good.
    void forgetTouches();

    bool isEnabled() const { return m_enabled; }
    void setEnabled(bool enabled) { m_enabled = enabled; }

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
        bool allAtOnce = false;
        bool removed = false;
        std::vector<int> claimed;
    };
    enum class Phase { Began, Moved, Ended, Cancelled };

    void insert(Entry entry);
    Entry* find(const TouchHandler* handler);
    void dispatch(const Ref<Touch>& touch, Phase phase);
    bool offer(Entry& entry, const Ref<Touch>& touch, Phase phase);
    void forgetRemoved();

    std::list<Entry> m_entries; // in the order in which they are asked
    std::map<int, Ref<Touch>> m_touches;
    int m_depth = 0;
    bool m_enabled = true;
};

} // namespace engine
