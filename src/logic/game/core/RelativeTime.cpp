// Defined here and not in the kit, since it needs translated texts, which the kit doesn't know.

#include "game/core/Global.h"
#include "kit/str_kit.h"
#include "kit/timeKit.h"

std::string str_kit::getTimepage(int seconds, bool future)
{
    struct Unit {
        int seconds;
        const char* ago;
        const char* in;
    };
    static constexpr Unit units[] = { { secondsADay, "alliance_scene_day_away", "day_in" }, { secondsAnHour, "hour_ago", "hour_in" },
        { 60, "minute_ago", "minute_in" } };
    for (const Unit& unit : units)
        if (seconds >= unit.seconds)
            return Global::translate(future ? unit.in : unit.ago, seconds / unit.seconds + (future ? 1 : 0));
    return Global::translate(future ? "minute_in" : "minute_ago", 1);
}
