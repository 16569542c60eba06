/*
 * Checks where sea bosses lie, when they leave and return, when the realm is next due because of
 * them, and what a blow does to them. Time moves through realm.advance with a growing now, and
 * boss() looks up the first boss anew at each call.
 */
#include "server/boss/SeaBosses.h"

#include "server/Area.h"
#include "server/Strangers.h"
#include "server/login/Accounts.h"
#include "server/sea/Battle.h"
#include "server/sea/Sea.h"

#include <gtest/gtest.h>

#include <numeric>

using namespace practice;

namespace practice {
// A const object is visible in its own source file alone unless it is declared extern. The name
// and namespace must match the definition, or the linker won't find it.
extern const Area seaBossesArea;
}

namespace {

constexpr int hour = 3600;

class SeaBossesTest : public testing::Test {
protected:
    SeaBossesTest()
    {
        addStrangers(world);
        anna.advance(now);
        realm.advance(now);
    }
    SeaBossState& boss() { return realm.part<SeaBossesState>().all.front(); }

    // The order of these members matters: realm refers into world, and anna is created from world
    // and now. The constructor's body runs after all of them.
    World world;
    RealmState& realm = *world.realms[0];
    int now = 1'000'000'000;
    PlayerState& anna = addRole(world, world.accounts["anna"], 0, "Anna", PlayerState::veteran(now));
};

} // namespace

TEST_F(SeaBossesTest, TheyLieOnOpenWaterNearThePlayersAndMove)
{
    std::map<int, int> before;
    for (const SeaBossState& boss : realm.part<SeaBossesState>().all) {
        ASSERT_TRUE(boss.isAtSea());
        EXPECT_EQ(Sea::islandOn(boss.cell), Sea::openWaterSid);
        EXPECT_EQ(wildIslandOn(realm, boss.cell), boss.sid);
        EXPECT_FALSE(Sea(world, 0).isFree(boss.cell));
        before[boss.sid] = boss.cell;
    }
    // The map is keyed by sid, so three entries also show that no two bosses share one.
    EXPECT_EQ(before.size(), 3u);
    realm.advance(now += 2 * hour);
    EXPECT_FALSE(boss().isAtSea());
    realm.advance(now += hour);
    EXPECT_TRUE(boss().isAtSea());
    EXPECT_FALSE(before.contains(boss().sid)) << "a stronger one";
}

TEST_F(SeaBossesTest, MapsAreToldWhenTheirProtectionEnds)
{
    boss().protectedUntil = now + 60;
    // Something else may be due sooner, so this is an upper bound.
    EXPECT_LE(seaBossesArea.realm.nextDue(realm), now + 60);
    realm.advance(now += 60);
    // Once the end of the protection has been handled, it must not be reported as due again.
    EXPECT_GT(seaBossesArea.realm.nextDue(realm), now);
}

TEST_F(SeaBossesTest, EachBlowCountsAndTheLastOneDrivesItAway)
{
    int cell = boss().cell;
    int ships = std::accumulate(boss().ships.begin(), boss().ships.end(), 0);
    auto strike = [&](int count) {
        Battle battle(BattleSide::of(anna, { { 10075, count, 0 } }), sideOf(boss()), 1);
        takeBlow(boss(), anna, battle, now);
    };
    strike(2);
    int left = std::accumulate(boss().ships.begin(), boss().ships.end(), 0);
    EXPECT_LT(left, ships);
    EXPECT_EQ(boss().sunk[anna.id], ships - left);
    // Leaves a single ship, so that the next blow is sure to be the last.
    boss().ships = { 0, 0, 1, 0, 0, 0 };
    strike(100);
    EXPECT_FALSE(boss().isAtSea());
    // The boss no longer covers its cell, so the cell counts as open water again.
    EXPECT_EQ(wildIslandOn(realm, cell), Sea::openWaterSid);
}
