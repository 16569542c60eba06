#pragma once

#include "engine/base/Callback.h"

#include <list>

namespace engine {

// Calls member functions of objects every frame or every few seconds. The scheduler doesn't own the objects, and
// forgets those that are gone. Object and member function together identify a schedule.
class Scheduler {
public:
    static constexpr unsigned forever = ~0u;

    // Calls the callback after the delay and then every interval seconds (0: every frame), 1 + repeats times in all.
    // Without a delay the first call comes after one interval. The callback gets the time since its last call. If it is
    // already scheduled, only the interval changes.
    void schedule(Callback<float> callback, float interval, unsigned repeats = forever, float delay = 0, bool paused = false);
    // Calls the callback every frame, before all schedules; lower priorities first.
    void scheduleUpdate(Callback<float> callback, int priority, bool paused = false);
    void unschedule(const Object* target, const MethodKey& method);
    void unscheduleAll(const Object* target);
    bool isScheduled(const Object* target, const MethodKey& method) const;

    void pause(const Object* target) { setPaused(target, true); }
    void resume(const Object* target) { setPaused(target, false); }

    void update(float seconds);

private:
    struct Entry {
        Callback<float> callback;
        const Object* target = nullptr;
        float interval = 0;
        float delay = 0;
        unsigned repeatsLeft = forever;
        bool paused = false;
        int priority = 0;
        float elapsed = 0;
        float told = 0; // the part of `elapsed` that earlier calls have already been told
        bool ended = false;
        bool fresh = true; // whether the entry was added during this frame, so that its time begins with the next frame
    };
    using Entries = std::list<Entry>;

    Entry* find(const Object* target, const MethodKey& method) const;
    void setPaused(const Object* target, bool paused);
    void end(Entry& entry);
    void runSchedule(Entry& entry, float seconds);
    void forgetEnded();

    Entries m_updates;
    Entries m_schedules;
    std::unordered_multimap<const Object*, Entry*> m_byTarget;
    bool m_someEnded = false;
};

} // namespace engine
