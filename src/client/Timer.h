#pragma once

#include "client/TimerEvent.h"

#include <memory>
#include <vector>

namespace client {

// Fires entries in time with the network pump, each at most once a pass. Listeners aren't owned and may add
// and remove entries while they are called.
class Timer {
public:
    void add(const TimerEvent& event);
    bool contain(const TimerListener* listener, int id) const { return get(listener, id) != nullptr; }
    TimerEvent* get(const TimerListener* listener, int id) const;
    // Id 0 stands for all of the listener's entries.
    void remove(const TimerListener* listener, int id = 0);
    void remove(const TimerEvent* event);
    void clear();
    void fire(std::int64_t now);
    std::size_t size() const { return m_entries.size(); }

private:
    void forgetRemoved();
    void followClock(std::int64_t now);

    std::vector<std::shared_ptr<TimerEvent>> m_entries; // a removed one is null until the pass is over
    std::int64_t m_nextLook = 0; // nothing is due and nothing is to be forgotten before
    std::int64_t m_lastPass = 0;
    int m_depth = 0;
};

// The one timer of the process.
Timer* getTimer();

} // namespace client
