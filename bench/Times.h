#pragma once

#include <algorithm>
#include <ctime>
#include <vector>

template <class Work> double secondsOf(clockid_t clock, Work&& work)
{
    auto now = [clock] {
        std::timespec time {};
        clock_gettime(clock, &time);
        return static_cast<double>(time.tv_sec) + static_cast<double>(time.tv_nsec) / 1e9;
    };
    const double start = now();
    work();
    return now() - start;
}

template <class Work> double secondsFor(Work&& work) { return secondsOf(CLOCK_MONOTONIC, work); }

// How long this thread computes. Other programs on the machine don't change it.
template <class Work> double threadSecondsFor(Work&& work) { return secondsOf(CLOCK_THREAD_CPUTIME_ID, work); }

// The time that the given percentage of all times don't exceed
inline double percentile(std::vector<double> times, std::size_t percent)
{
    std::ranges::sort(times);
    return times[times.size() * percent / 100];
}
