#pragma once

#include "engine/base/Object.h"

#include <cstdint>

namespace client {

class TimerEvent;

class TimerListener {
public:
    virtual ~TimerListener() = default;
    virtual void onTimer(TimerEvent& event) = 0;
};

// One entry of the timer. All times are in milliseconds, by the device's clock.
class TimerEvent {
public:
    static constexpr int endless = 2147483647;

    // An entry that fires again and again until it is removed.
    TimerEvent(TimerListener* listener, int id, engine::Object* parameter, int interval)
        : TimerEvent(listener, id, parameter, interval, endless, 0, false)
    {
    }
    // Fires count times, the first time after the delay. With a fixed rate, an entry that fires late doesn't delay the
    // next time.
    TimerEvent(TimerListener* listener, int id, engine::Object* parameter, int interval, int count, int delay, bool fixedRate);
    static TimerEvent once(TimerListener* listener, int id, int delay) { return { listener, id, nullptr, delay, 1, delay, false }; }

    void init(); // starts the delay now
    void fire(std::int64_t now);
    void limitWait(std::int64_t now); // keeps the entry from waiting too long after the clock has gone back

    TimerListener* getListener() const { return m_listener.get(); }
    engine::Object* getParameter() const { return m_parameter.get(); } // null if the parameter has been destroyed
    int getCount() const { return m_count; }
    void setCount(int count) { m_count = count; } // 0: the timer drops this entry
    std::int64_t getNextTime() const { return m_next; }
    std::int64_t getCurrentTime() const { return m_current; }
    void setIntervalTime(int milliseconds) { m_interval = milliseconds; }

    int id;

private:
    engine::Weak<engine::Object> m_parameter;
    engine::Weak<TimerListener> m_listener;
    int m_interval;
    int m_count;
    int m_delay;
    bool m_fixedRate;
    std::int64_t m_start = 0;
    std::int64_t m_current = 0;
    std::int64_t m_next = 0;
};

} // namespace client
