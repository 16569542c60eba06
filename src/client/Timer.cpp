/*
 * Keeps timed entries in a list that listeners may change while a pass runs over it. Removing only
 * empties a slot, and the slots are erased once no pass is running.
 */
#include "client/Timer.h"

#include <algorithm>

namespace client {

Timer* getTimer()
{
    static auto* timer = new Timer; // listeners that live as long as the process still ask for it
    return timer;
}

void Timer::add(const TimerEvent& event)
{
    auto entry = std::make_shared<TimerEvent>(event);
    entry->init();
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
    // Erasing during a pass would shift later entries below the index in fire(), which would then
    // skip one.
    if (m_depth == 0)
        std::erase(m_entries, nullptr);
}

void Timer::fire(std::int64_t now)
{
    // A depth, not a flag: if a listener runs a pass within a pass, only the outermost one erases.
    ++m_depth;
    for (std::size_t i = 0; i < m_entries.size(); ++i) { // entries that are added now have their turn, too
        // This copy keeps the entry alive even if its own listener removes it during the call.
        std::shared_ptr<TimerEvent> entry = m_entries[i];
        if (!entry)
            continue;
        if (entry->getCount() <= 0 || !entry->getListener())
            m_entries[i] = nullptr;
        else if (now >= entry->getNextTime())
            entry->fire(now);
    }
    --m_depth;
    forgetRemoved();
}

} // namespace client
