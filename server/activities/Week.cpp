/*
 * Turns days of the players' clocks into weeks, months and countdowns, and moves an activity's
 * week through a cycle of ten days: seven on, two for claims, one of pause.
 */
#include "server/activities/Week.h"

#include "server/PlayerState.h"

#include <algorithm>
#include <ctime>

namespace practice {

namespace {
constexpr int daysAWeek = 7;
constexpr int secondsAWeek = daysAWeek * secondsADay;
constexpr int firstMonday = 4 * secondsADay; // 1970 began with a Thursday
constexpr int daysForClaims = 2;
constexpr int pause = 1;
} // namespace

int secondsToDay(int day, int now) { return std::max(secondsToLocalTime(day * secondsADay, now), 0); }
// Day 4, the first Monday, to day 10 give 0, and day 11 gives 1.
int weekOfDay(int day) { return (day - firstMonday / secondsADay) / daysAWeek; }
int weekOf(int now) { return weekOfDay(dayOf(now)); }

int monthOfDay(int day)
{
    const std::time_t seconds = std::time_t(day) * secondsADay;
    std::tm date {};
    gmtime_r(&seconds, &date);
    // Counts months through the years, so December and the next January differ by 1.
    return date.tm_year * 12 + date.tm_mon;
}

int secondsToNextWeek(int now) { return secondsToLocalTime((weekOf(now) + 1) * secondsAWeek + firstMonday, now); }

Week Week::of(Past past, int now)
{
    constexpr int someDays = 3;
    return { dayOf(now) - (past == Past::Veteran ? days : past == Past::Settled ? someDays : 0) };
}

int Week::day(int now) const { return dayOf(now) - firstDay; }
bool Week::isForClaims(int now) const { return day(now) < days + daysForClaims; }
int Week::secondsLeft(int now) const { return secondsToDay(firstDay + days, now); }

bool Week::advance(int now)
{
    constexpr int rhythm = days + daysForClaims + pause;
    if (day(now) < rhythm)
        return false;
    // Skips whole cycles only: on day 23 the start moves by 23 / 10 * 10 = 20 days, and today
    // becomes day 3 of the new week.
    firstDay += day(now) / rhythm * rhythm;
    return true;
}

void Week::write(client::IoBuffer& buffer, int now) const
{
    if (!isForClaims(now))
        return;
    buffer.writeByte(0);
    buffer.writeInt(secondsToDay(firstDay + days + daysForClaims, now));
    buffer.writeInt(secondsLeft(now));
}

} // namespace practice
