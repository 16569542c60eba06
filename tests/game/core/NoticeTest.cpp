/*
 * Checks which notices the game plans and for when, by reading the lines that it logs for them.
 * The fixture sets up a player and stops the clock, so the seconds in the log can be compared
 * exactly. Each test gives the player something to wait for, calls the function of Global that
 * plans its notices, and looks for their numbers and times. Tests with several rounds clear the
 * log in between, since its lines add up.
 */
#include "game/core/Notice.h"

#include "client/ClientHelpers.h"
#include "client/IoBuffer.h"
#include "client/StandingClock.h"
#include "common/IslandKind.h"
#include "game/core/Global.h"
#include "sample/Factories.h"
#include "sample/building/PropBuilding.h"
#include "sample/island/Island.h"
#include "sample/island/PreviewIsland.h"
#include "sample/island/StayEvent.h"
#include "sample/role/Player.h"
#include "sample/service/Service.h"
#include "stage/LogCapture.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <cstdio>
#include <map>

using engine::make;
using engine::Ref;

namespace {

// The player has switched on all kinds of notices.
class NoticeTest : public testing::Test {
protected:
    NoticeTest()
    {
        Global::player = player;
        for (int kind : { 2, 3, 7, 8, 9, 10 })
            island.openOpt(kind);
    }
    // The player is global, and later tests must not find this one.
    ~NoticeTest() override { Global::player = nullptr; }

    bool isDue(int id, int seconds) const
    {
        // A notice that is logged twice fails as well as one that is missing.
        return log.count("notice " + std::to_string(id) + " in " + std::to_string(seconds) + " s") == 1;
    }

    // The seconds until each notice, read from the log
    std::vector<int> dueTimes() const
    {
        // A later line with the same number replaces the earlier one, and a dropped range takes
        // its notices out again. What remains is what would really come.
        std::map<int, int> byId;
        for (const std::string& line : log.lines) {
            int id = 0;
            // This is the number of seconds in the first kind of line and the last number of the
            // range in the second.
            int other = 0;
            if (std::sscanf(line.c_str(), "notice %d in %d s", &id, &other) == 2)
                byId[id] = other;
            else if (std::sscanf(line.c_str(), "notices %d to %d dropped", &id, &other) == 2)
                byId.erase(byId.lower_bound(id), byId.upper_bound(other));
        }
        std::vector<int> times;
        for (auto [id, seconds] : byId)
            times.push_back(seconds);
        // The order of the numbers says nothing about the time, so tests compare the times in
        // ascending order.
        std::ranges::sort(times);
        return times;
    }

    // The order matters: the island belongs to the player, and the time is read only once the
    // clock stands still.
    Ref<Player> player = make<Player>();
    Island& island = *player->getIsland();
    const client::StandingClock clock;
    const int now = client::currentTimeSeconds();
    LogCapture log;
};

} // namespace

TEST_F(NoticeTest, MealsAreAnnouncedTodayUntilTheirHourAndThenTomorrow)
{
    struct {
        int hour;
        int lunch, dinner; // hours until lunch and dinner
    } const cases[] { { 0, 12, 18 }, { 11, 1, 7 }, { 12, 24, 6 }, { 17, 19, 1 }, { 18, 18, 24 } };
    for (const auto& time : cases) {
        SCOPED_TRACE(time.hour);
        Global::setSystemTime(1'000 * 24 * 3600 + time.hour * 3600); // the server's time of day, which may differ from the device's
        log.lines.clear();
        Global::noticeEnergyReward();
        EXPECT_TRUE(isDue(1003, time.lunch * 3600));
        EXPECT_TRUE(isDue(1004, time.dinner * 3600));
    }
    Global::setSystemTime(0);
    // With this kind switched off, the same call must log nothing.
    island.closeOpt(9);
    log.lines.clear();
    Global::noticeEnergyReward();
    EXPECT_EQ(log.count("notice"), 0);
}

TEST_F(NoticeTest, EnergyIsFullHalfAnHourAfterTheNextPointForEachOneThatIsMissing)
{
    // With 19 points, the 600 seconds until the next one and half an hour for one more make 600 +
    // 1800 = 2400. With 20, that half hour falls away, so this line must not appear.
    for (auto [energy, notices] : { std::pair { 19, 1 }, std::pair { 20, 0 } }) {
        client::IoBuffer state;
        state.writeByte(2);
        state.writeInt(energy);
        state.writeInt(600);
        log.lines.clear();
        player->readActive(&state);
        EXPECT_EQ(log.count("notice 1001 in 2400 s"), notices);
    }
}

TEST_F(NoticeTest, EachOrderOfEachYardIsAnnouncedOnce)
{
    std::vector<Ref<PropBuilding>> yards;
    // The notices are collected by number, so two yards with neighbouring sites would lose some if
    // their numbers ran into each other.
    for (int site : { 10, 11 }) {
        auto yard = make<PropBuilding>();
        yard->setSid(6);
        yard->setIndex(site);
        yard->setBuildCompleteTime(now + site);
        // The second order starts when the first one ends. At site 10 they are ready after 50 and
        // 50 + 60 = 110 seconds, at site 11 after 55 and 115. The building itself is complete
        // after 10 or 11.
        for (int seconds : { 100, 60 }) {
            auto order = make<Product>();
            order->produceTime = seconds;
            order->finishTime = now + 5 * site; // the first order is partly done already
            yard->getProduceQueue().push_back(order);
        }
        island.getBuildingArray().push_back(yard);
        yards.push_back(yard);
    }
    island.initNowBilding();
    Global::noticeAll(2, true);
    EXPECT_EQ(dueTimes(), (std::vector { 10, 11, 50, 55, 110, 115 }));

    yards[0]->getProduceQueue().pop_back(); // the player cancels the last order
    // Planning a yard again has to drop its old notices first, or the 110 would remain. Those of
    // the other yard must stay.
    Global::produceNotice(yards[0].get());
    EXPECT_EQ(dueTimes(), (std::vector { 10, 11, 50, 55, 115 }));
}

TEST_F(NoticeTest, AGatheringFleetSaysWhenItsHoldsAreFull)
{
    auto rig = make<PreviewIsland>();
    rig->setSid(60001);
    rig->setName("Oil rig");
    rig->setLevel(7);
    rig->setProduct(60); // the island produces 60 units a minute
    // The record below has just the number of the rig. Its name, level and production are looked
    // up in this sample.
    IslandFactory::instance()->setSample(rig.get());
    constexpr struct {
        int id, seconds, returnsAt; // `returnsAt` tells how full the holds are when the fleet goes home by itself, in percent
    } fleets[] { { 1, 100, 0 }, { 2, 1000, 0 }, { 3, 100, 50 } }; // after 1000 seconds the holds are full
    // The fields have to be written in the order in which bytesReadPlayerEvent() reads them. The
    // check at the end of the loop shows that the record wasn't too short.
    for (auto [id, seconds, returnsAt] : fleets) {
        client::IoBuffer record;
        record.writeByte(PlayerEvent::Stay);
        record.writeInt(id);
        record.writeInt(seconds);
        record.writeInt(0);
        record.writeInt(1203); // the fleet's cell on the map
        record.writeShort(rig->getSid());
        record.writeInt(1000); // capacity of the holds
        record.writeLongLong(0);
        record.writeShort(0); // no buffs and no fleets: a byte for each number
        record.writeInt(0);
        record.writeBoolean(returnsAt > 0);
        record.writeByte(returnsAt);
        island.getActionFleet().push_back(PlayerEvent::bytesReadPlayerEvent(&record));
        EXPECT_FALSE(record.hasFailed());
    }
    Global::noticeAll(10, true);
    // The first fleet has gathered for 100 of the 1000 seconds, so 900 are left. The number is
    // 100000 plus that of the fleet.
    EXPECT_TRUE(isDue(100001, 900));
    // One line for three fleets: the second one is full already, and the third goes home at 50
    // percent, before its holds are full.
    EXPECT_EQ(log.count("Oil rig Lv.7(4,3)"), 1);

    rig->setType(IslandKind::gems); // gems take no room in the holds
    log.lines.clear();
    Global::noticeAll(10, true);
    EXPECT_EQ(log.count("notice "), 0);
}

// The main screen asks for some notices whenever it opens. Those whose time has passed must not come.
TEST_F(NoticeTest, WhatWaitsAlreadyIsNotAnnounced)
{
    auto protection = make<Service>();
    protection->setSid(9);
    player->getServiceArray().push_back(protection);
    player->setIsReinforcements(true);
    auto yard = make<PropBuilding>();
    // The first round has one notice from each of the four calls. A time that is reached this very
    // second counts as passed, just like one 300 seconds ago.
    for (auto [seconds, notices] : { std::pair { 300, 4 }, std::pair { 0, 0 }, std::pair { -300, 0 } }) {
        SCOPED_TRACE(seconds);
        player->setReinforcementsTime(now + seconds);
        player->setPlayerGetRewardsTime(now + seconds);
        // The notice comes half an hour before the protection ends, so the 1800 seconds put it at
        // the same moment as the others.
        protection->setEndTime(now + 1800 + seconds);
        yard->setBuildCompleteTime(now + seconds);
        log.lines.clear();
        Global::pushReinforcements(player.get());
        Global::onlineRewardsNotice(player.get());
        Global::protectNotice(player.get());
        Global::buildNotice({ yard });
        EXPECT_EQ(log.count("notice "), notices);
    }
}

TEST_F(NoticeTest, ReinforcementsAreAnnouncedWhileThePlayerGetsAny)
{
    player->setReinforcementsTime(now + 300);
    for (bool gets : { true, false }) {
        player->setIsReinforcements(gets);
        log.lines.clear();
        Global::pushReinforcements(player.get());
        // The time is still ahead in both rounds, so the switch alone decides.
        EXPECT_EQ(isDue(1010, 300), gets);
    }
}
