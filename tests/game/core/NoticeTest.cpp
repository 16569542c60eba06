#include "game/core/Notice.h"

#include "client/ClientHelpers.h"
#include "game/core/Global.h"
#include "kit/timeKit.h"
#include "stage/LogCapture.h"

#include <gtest/gtest.h>

TEST(Notice, MealsAreAnnouncedTodayUntilTheirHourAndThenTomorrow)
{
    struct {
        int hour;
        int lunch, dinner; // hours from then to the meals
    } const cases[] { { 0, 12, 18 }, { 11, 1, 7 }, { 12, 24, 6 }, { 17, 19, 1 }, { 18, 18, 24 } };
    for (const auto& time : cases) {
        SCOPED_TRACE(time.hour);
        const std::int64_t milliseconds = client::currentTimeMillis();
        std::tm now = timeKit::parserTime(milliseconds / 1000);
        std::int64_t ahead = ((time.hour - now.tm_hour) * 3600 - now.tm_min * 60 - now.tm_sec) * 1000LL - milliseconds % 1000;
        client::advanceClock(ahead);
        LogCapture log;
        Global::noticeEnergyReward();
        client::advanceClock(-ahead);
        EXPECT_EQ(log.count("notice 1003 in " + std::to_string(time.lunch * 3600) + " s"), 1);
        EXPECT_EQ(log.count("notice 1004 in " + std::to_string(time.dinner * 3600) + " s"), 1);
    }
}
