/*
 * Keeps the schedule of one timer entry: init() sets the first due time, and fire() counts down,
 * sets the next one and calls the listener.
 */
#include "client/TimerEvent.h"

#include "client/ClientHelpers.h"

#include <algorithm>

namespace client {

TimerEvent::TimerEvent(TimerListener* listener, int id, engine::Object* parameter, int interval, int count, int delay, bool fixedRate)
    : id(id)
    , m_parameter(parameter)
    , m_listener(listener)
    , m_interval(interval)
    , m_count(count)
    , m_delay(delay)
    , m_fixedRate(fixedRate)
{
}

void TimerEvent::init()
{
    m_start = currentTimeMillis();
    m_next = m_start + m_delay;
}

void TimerEvent::limitWait(std::int64_t now) { m_next = std::min(m_next, now + std::max(m_delay, m_interval)); }

void TimerEvent::fire(std::int64_t now)
{
    // Counted down before the listener is called, so that a count it sets stays.
    if (m_count != endless)
        --m_count;
    m_current = now;
    // Due at 1000 but fired at 1030, with an interval of 100: the next time is 1100 at a fixed
    // rate, otherwise 1130.
    m_next = (m_fixedRate ? m_next : now) + m_interval;
    if (engine::Ref<TimerListener> listener = m_listener.lock())
        listener->onTimer(*this);
}

} // namespace client
