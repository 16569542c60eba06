/*
 * Reads hand-made lottery records and compares the order of the multipliers. A shuffle shows
 * because the record lists them falling, from 14 to 1.
 */
#include "client/IoBuffer.h"
#include "game/activity/LotteryROA_Manager.h"

#include <gmock/gmock.h>

#include <algorithm>

using testing::ElementsAreArray;
using testing::Not;

namespace {

constexpr int cells = 14;

LotteryROA_Manager lotteryAfter(int drawn, int allowed)
{
    client::IoBuffer record;
    record.writeInt(3600);
    record.writeShort(drawn);
    record.writeShort(allowed);
    record.writeBoolean(true);
    record.writeBoolean(true);
    for (int draw = 0; draw < allowed; ++draw)
        record.writeInt(10);
    for (int cell = cells; cell > 0; --cell)
        record.writeFloat(static_cast<float>(cell));
    LotteryROA_Manager lottery;
    lottery.bytesRead(record);
    return lottery;
}

} // namespace

TEST(LotteryROATest, OnlyADrawThatAnotherFollowsShufflesTheWheel)
{
    const std::vector<float> untouched = lotteryAfter(0, 3).getMultipliers();
    EXPECT_TRUE(std::ranges::is_sorted(untouched, std::greater()));
    // No draw follows the one allowed, so the order stays.
    EXPECT_THAT(lotteryAfter(1, 1).getMultipliers(), ElementsAreArray(untouched));
    EXPECT_THAT(lotteryAfter(1, 3).getMultipliers(), Not(ElementsAreArray(untouched)));
    // The last draw keeps the order of the second. Two separate lotteries can agree because the
    // shuffle follows from the record, not from chance.
    EXPECT_THAT(lotteryAfter(3, 3).getMultipliers(), ElementsAreArray(lotteryAfter(2, 3).getMultipliers()));
}
