#pragma once

#include "client/TimerEvent.h"

#include <memory>
#include <vector>

namespace client {

// Calls its listeners when their time has come; each entry fires at most once a frame. Listeners aren't owned, and may
// add and remove entries while they are called.
class Timer {
public:
    void add(const TimerEvent& event);
    bool contain(const TimerListener* listener, int id) const { return get(listener, id) != nullptr; }
    TimerEvent* get(const TimerListener* listener, int id) const;
    // Id 0 removes all entries of the listener.
    void remove(const TimerListener* listener, int id = 0);
    void remove(const TimerEvent* event);
    void clear();
    void fire(std::int64_t now);
    std::size_t size() const { return m_entries.size(); }

private:
    void forgetRemoved();
    void followClock(std::int64_t now);

    std::vector<std::shared_ptr<TimerEvent>> m_entries; // removed entries are null until fire() has ended
    std::int64_t m_nextLook = 0; // fire() has nothing to do before this time
    std::int64_t m_lastPass = 0;
    int m_depth = 0;
};

Timer* getTimer();

} // namespace client
