/*
 * Reads one group of damaged ships into a list, passes a reply through update and compares the
 * groups that are left.
 */
#include "sample/island/DamagedShips.h"
#include "stage/Block.h"

#include <gtest/gtest.h>

TEST(DamagedShipsTest, ARepairLeavesWhatCanStillBeRepaired)
{
    constexpr int sid = 10001, anHour = 3600;
    const struct {
        int num, seconds, torpedoed; // for each full hour in `seconds`, one of `num` ships can't be repaired any more
        std::vector<int> left;
    } cases[]
        = { { 5, 0, 0, { 5 } }, { 5, 2 * anHour, 3, { 3, 5 } }, { 2, 2 * anHour, 0, {} }, { 1, 9 * anHour, 3, { 3 } }, { 0, 0, 0, {} } };
    for (const auto& one : cases) {
        DamagedShips::List list;
        Block told;
        // Neither 9 nor 4 is in an expected result, so a number that update failed to replace
        // would show.
        told.s(1).i(9).s(sid).i(0, 0, 4);
        DamagedShips::read(list, &told.buffer);
        Block reply;
        // 2 ships less 2 full hours is 0, and such a group isn't kept.
        reply.s(1).i(one.num).s(sid).i(0, one.seconds, one.torpedoed);
        EXPECT_EQ(DamagedShips::update(list, &reply.buffer), 1);
        std::vector<int> left;
        for (const engine::Ref<DamageShip>& ships : list)
            left.push_back(ships->getNum());
        EXPECT_EQ(left, one.left) << one.num << " less " << one.seconds / anHour;
    }
}
