#include "client/Timer.h"

#include <algorithm>
#include <limits>

namespace client {

Timer* getTimer()
{
    static auto* timer = new Timer; // never deleted, since listeners that live as long as the process use it in their destructors
    return timer;
}

void Timer::add(const TimerEvent& event)
{
    auto entry = std::make_shared<TimerEvent>(event);
    entry->init();
    m_nextLook = std::min(m_nextLook, entry->getNextTime());
    m_entries.push_back(std::move(entry));
}

TimerEvent* Timer::get(const TimerListener* listener, int id) const
{
    for (const auto& entry : m_entries)
        if (entry && entry->id == id && entry->getListener() == listener)
            return entry.get();
    return nullptr;
}

void Timer::remove(const TimerListener* listener, int id)
{
    for (auto& entry : m_entries)
        if (entry && entry->getListener() == listener && (id == 0 || entry->id == id))
            entry = nullptr;
    forgetRemoved();
}

void Timer::remove(const TimerEvent* event)
{
    for (auto& entry : m_entries)
        if (entry.get() == event)
            entry = nullptr;
    forgetRemoved();
}

void Timer::clear()
{
    std::fill(m_entries.begin(), m_entries.end(), nullptr);
    forgetRemoved();
}

void Timer::forgetRemoved()
{
    if (m_depth == 0)
        std::erase(m_entries, nullptr);
}

// If the clock has gone back, shortens the waits: otherwise no timer would fire until the clock has caught up.
void Timer::followClock(std::int64_t now)
{
    if (now < m_lastPass) {
        for (const auto& entry : m_entries)
            if (entry)
                entry->limitWait(now);
        m_nextLook = now;
    }
    m_lastPass = now;
}

void Timer::fire(std::int64_t now)
{
    followClock(now);
    if (now < m_nextLook)
        return;
    m_nextLook = std::numeric_limits<std::int64_t>::max();
    ++m_depth;
    for (std::size_t i = 0; i < m_entries.size(); ++i) { // an index, since listeners may add entries, which are then looked at, too
        if (m_entries[i] && (m_entries[i]->getCount() <= 0 || !m_entries[i]->getListener()))
            m_entries[i] = nullptr;
        if (!m_entries[i])
            continue;
        if (now >= m_entries[i]->getNextTime())
            std::shared_ptr(m_entries[i])->fire(now); // the copied pointer keeps the entry alive if its listener removes it
        if (m_entries[i])
            m_nextLook = std::min(m_nextLook, m_entries[i]->getCount() > 0 ? m_entries[i]->getNextTime() : now);
    }
    --m_depth;
    forgetRemoved();
}

} // namespace client
