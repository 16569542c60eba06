/*
 * Keeps two lists of timed callbacks and runs them from update, first those of every frame by
 * priority, then those with an interval. An index from target to entries serves lookup, pausing
 * and ending; it holds plain pointers, which works because list entries never move. Ending an
 * entry only marks it, so callbacks may schedule and unschedule while the lists are being walked.
 * Marked entries leave the index and the lists at the end of update.
 */
#include "engine/scene/Scheduler.h"

#include <algorithm>
#include <cmath>

namespace engine {

void Scheduler::schedule(Callback<float> callback, float interval, unsigned repeats, float delay, bool paused)
{
    // Read before the callback is moved into the entry.
    const Object* target = callback.target();
    if (Entry* running = find(target, callback.key())) {
        running->interval = interval;
        return;
    }
    m_schedules.push_back({ std::move(callback), target, interval, delay, repeats, paused });
    m_byTarget.emplace(target, &m_schedules.back());
}

void Scheduler::scheduleUpdate(Callback<float> callback, int priority, bool paused)
{
    const Object* target = callback.target();
    if (find(target, callback.key()))
        return;
    // Stops at the first higher priority, so equal priorities run in the order they were added: a
    // new 0 among 0, 0, 5 goes just before the 5.
    auto place = std::find_if(m_updates.begin(), m_updates.end(), [priority](const Entry& entry) { return entry.priority > priority; });
    auto entry = m_updates.insert(place, { std::move(callback), target, 0, 0, forever, paused, priority });
    m_byTarget.emplace(target, &*entry);
}

Scheduler::Entry* Scheduler::find(const Object* target, const MethodKey& method) const
{
    // Ended entries and those with an empty callback don't count, so the same function can be
    // scheduled anew before the old entry is removed.
    auto [first, last] = m_byTarget.equal_range(target);
    for (; first != last; ++first)
        if (!first->second->ended && first->second->callback && first->second->callback.key() == method)
            return first->second;
    return nullptr;
}

bool Scheduler::isScheduled(const Object* target, const MethodKey& method) const { return find(target, method) != nullptr; }

void Scheduler::end(Entry& entry)
{
    entry.ended = true;
    m_someEnded = true;
}

void Scheduler::unschedule(const Object* target, const MethodKey& method)
{
    if (Entry* entry = find(target, method))
        end(*entry);
}

void Scheduler::unscheduleAll(const Object* target)
{
    auto [first, last] = m_byTarget.equal_range(target);
    for (; first != last; ++first)
        end(*first->second);
}

void Scheduler::setPaused(const Object* target, bool paused)
{
    auto [first, last] = m_byTarget.equal_range(target);
    for (; first != last; ++first)
        first->second->paused = paused;
}

void Scheduler::runSchedule(Entry& entry, float seconds)
{
    // With an interval of 1 and a first frame of 2.5 seconds, the callback gets 2.5, and 0.5 stays
    // in both elapsed and told. The next call, at an elapsed time of 1, then gets only the 0.5
    // seconds that are new.
    entry.elapsed += seconds;
    float due = entry.delay > 0 ? entry.delay : entry.interval;
    if (entry.elapsed < due)
        return;
    float passed = entry.elapsed - entry.told;
    // Time beyond the due moment counts for the next call, but a long frame doesn't lead to several calls.
    entry.elapsed = entry.interval > 0 ? std::fmod(entry.elapsed - due, entry.interval) : 0;
    entry.told = entry.elapsed;
    entry.delay = 0;
    if (entry.repeatsLeft == 0)
        end(entry); // has to come before the call, which may schedule the same function again
    else if (entry.repeatsLeft != forever)
        --entry.repeatsLeft;
    entry.callback(passed);
}

void Scheduler::update(float seconds)
{
    // Clears the mark on all entries before any callback runs, so whatever still has it in the
    // loops below was added by a callback of this frame.
    for (Entries* entries : { &m_updates, &m_schedules })
        for (Entry& entry : *entries) {
            entry.fresh = false;
            if (!entry.callback)
                end(entry);
        }
    for (Entry& entry : m_updates)
        if (!entry.ended && !entry.paused && !entry.fresh)
            entry.callback(seconds);
    for (Entry& entry : m_schedules)
        if (!entry.ended && !entry.paused && !entry.fresh)
            runSchedule(entry, seconds);
    if (m_someEnded)
        forgetEnded();
}

void Scheduler::forgetEnded()
{
    m_someEnded = false;
    // The index has to go first, since the test reads the entries that the next two lines delete.
    std::erase_if(m_byTarget, [](const auto& item) { return item.second->ended; });
    m_updates.remove_if([](const Entry& entry) { return entry.ended; });
    m_schedules.remove_if([](const Entry& entry) { return entry.ended; });
}

} // namespace engine
