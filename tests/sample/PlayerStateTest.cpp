/*
 * Checks that the game's player object agrees with the server's record `state`. The tests fill in
 * that record, and load() hands it to the game, whose answers are then read from Global::player.
 * Some tests let time pass in the game, take figures() and compare them with the figures after
 * another load() or after tellNews(). Jobs, orders and energy carry end times in seconds, so a
 * test reads the clock first and sets its deadlines from that.
 */
#include "game/core/PortClock.h"
#include "sample/AwardObj.h"
#include "sample/LoadedPlayer.h"
#include "sample/building/Building.h"
#include "sample/building/Produce.h"
#include "sample/building/TechnologyBuilding.h"
#include "sample/campaign/CheckPointInfo.h"
#include "sample/island/Island.h"
#include "sample/island/StayEvent.h"
#include "sample/task/Task.h"
#include "server/campaign/CampaignState.h"
#include "server/equipment/ArmouryState.h"
#include "stage/TimeZone.h"

using namespace engine;
using client::IoBuffer;

namespace {
class PlayerStateTest : public LoadedPlayer { };
} // namespace

// If the game read one field with a wrong width, all that follows would be read as plausible zeros.
TEST_F(PlayerStateTest, IsReadToItsLastByte)
{
    int now = client::currentTimeSeconds();
    state.id = 77;
    state.name = "Ada";
    state.luckyRate = 300;
    state.weather = 2; // weather is the last field of the record
    state.monthCardEndsAt = now + 500;
    state.reinforcementsAt = now + 60;
    // 5000000000 needs more than 32 bits: cut to 32 it would arrive as 705032704, and the check of
    // the first entry would fail.
    state.reinforcements = { { 7, 5000000000, 0 }, { 8, 2, 2041 }, { 6, 40, 0 } };
    state.skills = { { 1001, 2 } };
    state.part<practice::ArmouryState>().pieces = { { 5, 40111, 150, true } };
    state.voyages = { { .id = 9,
                          .startsAt = now - 100,
                          .endsAt = now + 100,
                          .target = 601,
                          .owner = "Ada",
                          .targetName = "Bob",
                          .fleets = { { 10001, 3, 2 } } },
        { .id = 10,
            .stays = true,
            .startsAt = now - 300,
            .owner = "Ada",
            .targetName = "Eve",
            .fleets = { { 10001, 3, 2 } },
            .gathered = 100,
            .limit = 1000 } };
    state.buildings[2].researched = { { practice::Catalog::shipped().all("technologyFactory").begin()->first, 4 } };
    state.buildings[10].orders = { { 10001, 5, 50, now + 20 }, { 10002, 2, 30, 0 } };
    state.part<practice::CampaignState>().stars = { { 1, 57 }, { 2, 3 } };
    load();

    Player& player = *Global::player;
    EXPECT_EQ(player.getId(), 77);
    EXPECT_EQ(player.getName(), "Ada");
    EXPECT_EQ(player.getLuckyRate(), 300);
    EXPECT_EQ(player.getWeatherType(), 2);
    EXPECT_EQ(player.getTime(), now + 500);
    ASSERT_EQ(player.getReinforcementsArray().size(), 3u);
    EXPECT_EQ(player.getReinforcementsArray()[0].getNum(), 5000000000);
    EXPECT_EQ(player.getReinforcementsArray()[1].getPropSid(), 2041);
    constexpr int mainQuest = 6;
    ASSERT_EQ(player.getTaskByType(mainQuest).size(), 1u);
    EXPECT_THAT(player.getTaskByType(mainQuest).front()->getSchedule(), testing::EndsWith("10/10"));
    EXPECT_EQ(player.getCheckPointInfo()->getCheckPointStar(1, 2), 3);
    // The first voyage began 100 seconds ago and ends in 100, so 100 of 200 seconds are over: 50
    // percent.
    EXPECT_EQ(player.getIsland()->getActionFleet()[0]->schedule(now), 50);
    EXPECT_TRUE(as<StayEvent>(player.getIsland()->getActionFleet()[1]));
    auto* research = as<TechnologyBuilding>(player.getIsland()->getBuildingByIndex(2));
    EXPECT_EQ(research->getResearchTech().begin()->second->getLevel(), 4);
}

TEST_F(PlayerStateTest, ABlockThatBreaksOffLeavesTheFormerPlayer)
{
    load();
    // Holding a reference keeps the old player alive, so a new one can't get the same address and
    // pass the comparison by chance.
    Ref<Player> before = Global::player;
    IoBuffer block;
    state.write(block, client::currentTimeSeconds());
    // Leaves only the first half of a complete record, so reading runs out in the middle. What was
    // read until then must not reach Global::player.
    block.setTop(block.top() / 2);
    Role::bytesReadRole(&block);
    EXPECT_TRUE(block.hasFailed());
    EXPECT_EQ(Global::player, before);
}

// What the game works out between two messages is the same as what the server has.
TEST_F(PlayerStateTest, LivesOnAsTheServerHasIt)
{
    int now = client::currentTimeSeconds();
    state.buildings[15].endsAt = now + 90;
    state.buildings[15].seconds = 90;
    // An end of 0 marks an order that has not begun. It follows the first one: 50 + 30 = 80
    // seconds, so both are delivered within the 200 seconds that pass below.
    state.buildings[10].orders = { { 10001, 5, 50, now + 50 }, { 10002, 2, 30, 0 } };
    state.energy = 10;
    state.energyAt = now + 30;
    load();
    Global::player->getIsland()->pushStart();
    std::vector<std::int64_t> first = figures();
    pass(200);
    std::vector<std::int64_t> lived = figures();
    // Without this, a game that stood still could agree with a record that stood still.
    EXPECT_NE(lived, first);
    // The old island's timer must not run on beside the player that load() puts in its place.
    Global::player->getIsland()->stopTimer();
    load();
    EXPECT_EQ(lived, figures());
    EXPECT_EQ(Global::player->getIsland()->getBuildingByIndex(15)->getLevel(), 4);
    EXPECT_EQ(Global::player->getIsland()->getShipsNumBySid(10001), 45);
    EXPECT_EQ(Global::player->getIsland()->getShipsNumBySid(10002), 14);
}

TEST_F(PlayerStateTest, NewsChangeNothingThatIsKnownAlready)
{
    int now = client::currentTimeSeconds();
    state.buildings[0].endsAt = now + 30;
    state.buildings[0].seconds = 30;
    load();
    Global::player->getIsland()->pushStart();
    // Ten seconds more than the job needs, so the game has finished it by itself before the news
    // tells of the same end.
    pass(40);
    std::vector<std::int64_t> lived = figures();
    tellNews();
    EXPECT_EQ(figures(), lived);
    EXPECT_EQ(Global::player->getIsland()->getBuildingProcessArray().size(), 0u);
}

// Listeners hear of the end of a job once, whether the game's clock or the server's news come first.
TEST_F(PlayerStateTest, TheEndOfWorkIsHeardOfOnce)
{
    struct Listener : Object, client::ChangeListener {
        void changeO(Object*, int code, Object*) override { jobs += code == Building::eventFinished; }
        void changeOO(Object*, int code, Object*, Object*) override { orders += code == Produce::eventDelivered; }
        int jobs = 0;
        int orders = 0;
    };
    for (bool isClockFirst : { true, false }) {
        int now = client::currentTimeSeconds();
        state.buildings[0].endsAt = now + 30;
        state.buildings[0].seconds = 30;
        state.buildings[10].orders = { { 10001, 5, 30, now + 30 } };
        auto listener = make<Listener>();
        // Listens from before load(), so an end announced while the record is read would be
        // counted too.
        Global::globalListenerList->addListener(listener.get());
        load();
        if (isClockFirst)
            Global::player->getIsland()->pushStart();
        // With the game's clock first, 40 seconds take it past the end at 30. Otherwise the timer
        // isn't started and 29 seconds stop short of it; the extra second below brings the server
        // to 30, and the end is first heard of through the news.
        pass(isClockFirst ? 40 : 29);
        state.advance(client::currentTimeSeconds() + 1); // the server's clock can be a second ahead
        tellNews();
        Global::player->getIsland()->stopTimer();
        Global::globalListenerList->removeListener(listener.get());
        EXPECT_EQ(listener->jobs, 1) << isClockFirst;
        EXPECT_EQ(listener->orders, 1) << isClockFirst;
    }
}

TEST_F(PlayerStateTest, WorkTakesAsLongAsTheGamePromises)
{
    int later = client::currentTimeSeconds() + 100'000;
    // The two rounds start six jobs and no time passes between them, so there must be room for six
    // at once.
    state.buildQueues = 7;
    state.resources.fill(10'000'000);
    state.buildings[2].researched = { { 212, 5 } };
    state.skills = { { 1008, 7 } };
    for (bool isHurried : { false, true }) {
        if (isHurried) {
            state.monthCardEndsAt = later;
            state.services = { { 2021, later } };
        }
        load();
        // The second round takes other sites because those of the first are still at work.
        for (int site : isHurried ? std::vector { 1, 15, 16 } : std::vector { 0, 10, 17 }) {
            int promised = building(site)->getUpgradeTime(Global::player.get(), false);
            // Shows that the bonuses count at all; if neither side applied them, the two times
            // would still be equal.
            EXPECT_LT(promised, building(site)->getTimeConsume());
            ASSERT_EQ(state.startJob(site, state.buildings[site], client::currentTimeSeconds()), nullptr);
            EXPECT_EQ(state.buildings[site].seconds, promised) << site;
        }
    }
}

TEST_F(PlayerStateTest, ADeviceThatHasSleptKnowsWhatWasEarned)
{
    constexpr int hour = 3600;
    for (std::int64_t& stock : state.resources)
        stock = 0;
    state.energy = 10;
    state.energyAt = client::currentTimeSeconds() + 30;
    play();
    letClockRun(hour);
    // The clock has moved on by the whole hour, and the game gets a single run to catch up, as
    // after a sleep.
    client::run(client::currentTimeMillis());
    state.advance(client::currentTimeSeconds());
    std::vector<std::int64_t> lived = figures();
    Global::player->getIsland()->stopTimer();
    load();
    EXPECT_GT(Global::player->getMoney(), 0);
    EXPECT_EQ(lived, figures());
}

// The device's clock is set to Tokyo's time, the server's to Berlin's.
TEST_F(PlayerStateTest, DaysBeginAndEventsAreDatedByTheMainScreensClock)
{
    constexpr int day = 24 * 3600, berlin = 3600;
    struct Listener : Object, client::ChangeListener {
        void change(Object*, int code) override { days += code == Island::eventNewDay; }
        int days = 0;
    };
    const TimeZone tokyo("Asia/Tokyo");
    const int now = client::currentRectifiedTimeSeconds();
    // Moves the clock to ten seconds before midnight in Berlin. If 80000 seconds of the day have
    // passed there, it runs 86400 - 80000 - 10 = 6390 seconds, to 86390.
    letClockRun(day - (now + berlin) % day - 10);
    Global::setSystemTime(client::currentRectifiedTimeSeconds() + berlin);
    play();
    auto listener = make<Listener>();
    Global::globalListenerList->addListener(listener.get());
    // Five seconds lead to 23:59:55; the ten after that lead to 00:00:05, over midnight once.
    pass(5);
    EXPECT_EQ(listener->days, 0);
    pass(10);
    EXPECT_EQ(listener->days, 1);
    EXPECT_EQ(portTime(client::currentRectifiedTimeSeconds()).tm_hour, 0);
    pass(day / 24 * 9); // a game that took the server's time for Tokyo's would now begin another day
    EXPECT_EQ(listener->days, 1);
    Global::globalListenerList->removeListener(listener.get());
    // The system time is global and would otherwise stay shifted for tests that follow.
    Global::setSystemTime(0);
}
