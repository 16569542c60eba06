#pragma once

#include "client/IoBuffer.h"
#include "server/LocalTime.h"

namespace practice {

enum class Past;

// Seven days in which an activity is on, and two more in which its rewards can still be claimed. After a day's pause it begins
// anew. Days are those of the players, and count from 0.
struct Week {
    static constexpr int days = 7;

    // Not everybody has the same one, so that all of it can be seen any day: newcomers are at its beginning, veterans past its end.
    static Week of(Past past, int now);

    int day(int now) const;
    bool isOn(int now) const { return day(now) < days; }
    bool isForClaims(int now) const; // or on
    int secondsLeft(int now) const;
    // True where a new one has begun.
    bool advance(int now);
    // As the activity centre lists it; nothing during the pause
    void write(client::IoBuffer& buffer, int now) const;

    int firstDay = 0; // since 1970
};

int secondsToDay(int day, int now); // 0 once it has come
int weekOfDay(int day); // from Monday to Sunday, since 1970
int weekOf(int now);
int monthOfDay(int day); // of the calendar
int secondsToNextWeek(int now);

} // namespace practice
