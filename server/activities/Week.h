#pragma once

#include "client/IoBuffer.h"
#include "server/LocalTime.h"

namespace practice {

enum class Past;

// Seven days in which an activity is on, and two more in which its rewards can still be claimed. After a day's pause the next
// week begins. Days are those of the players' clocks, and count from 0.
struct Week {
    static constexpr int days = 7;

    // The activity's week for a new player. Newcomers are at its beginning, veterans past its end, so that a tester can see all
    // of it on any day.
    static Week of(Past past, int now);

    int day(int now) const;
    bool isOn(int now) const { return day(now) < days; }
    bool isForClaims(int now) const; // whether rewards can be claimed, during the week or after it
    int secondsLeft(int now) const;
    // Begins the next week if its time has come, and tells whether it has.
    bool advance(int now);
    // Writes the week's times for the game's activity centre; nothing during the pause.
    void write(client::IoBuffer& buffer, int now) const;

    int firstDay = 0; // the week's first day, in days since 1970
};

int secondsToDay(int day, int now); // 0 once the day has come
int weekOfDay(int day); // the number of the week from Monday to Sunday in which the day lies, since 1970
int weekOf(int now);
int monthOfDay(int day);
int secondsToNextWeek(int now);

} // namespace practice
