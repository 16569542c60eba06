#pragma once

#include <algorithm>
#include <ctime>
#include <vector>

// How many seconds this thread has computed so far. Other programs on the machine don't change it.
inline double threadSeconds()
{
    std::timespec time {};
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return static_cast<double>(time.tv_sec) + static_cast<double>(time.tv_nsec) / 1e9;
}

template <class Work> double secondsFor(Work&& work)
{
    double start = threadSeconds();
    work();
    return threadSeconds() - start;
}

// The time that the given percentage of all times don't exceed
inline double percentile(std::vector<double>& times, std::size_t percent)
{
    std::ranges::sort(times);
    return times[times.size() * percent / 100];
}
