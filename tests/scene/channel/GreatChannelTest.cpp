/*
 * Follows a player through the great channel: choosing a degree, fighting for forts, claiming
 * rewards, and what happens when a period ends in the middle of it. The fixture logs Anna in with
 * her ships and opens the screen, so a test begins by choosing a degree, which fight() needs.
 * Changes on the practice server reach the GreatChannelManager, which the tests read next to the
 * texts on the screen. Some tests skip the play and hand bytes to the client, or look at the
 * server's rankings directly.
 */
#include "client/ClientHelpers.h"
#include "common/ClientPort.h"
#include "game/channel/GreatChannelHandler.h"
#include "game/channel/GreatChannelManager.h"
#include "game/fleet/MultFleetChoicer.h"
#include "server/RealmState.h"
#include "server/Records.h"
#include "server/Strangers.h"
#include "server/channel/ChannelPeriods.h"
#include "server/sea/InventedCaptains.h"
#include "stage/FightStage.h"
#include "stage/PlayerStage.h"
#include "stage/StrongestFleet.h"

using engine::make;
using testing::Contains;
using testing::HasSubstr;
using testing::Not;

namespace {

constexpr int shipSid = 10009;
constexpr int firstPoint = 7001;

GreatChannelManager& channel() { return GreatChannelManager::instance(); }

// In these tests, Anna comes to the great channel with enough ships to conquer its first point.
class GreatChannelTest : public FightStage<PlayerStage> {
protected:
    GreatChannelTest()
    {
        game.server.edit("anna", [](practice::PlayerState& state) {
            state.level = 40;
            state.ships = { { shipSid, 5000 } };
        });
        logInAnew();
        open("GreatChannelScene");
    }
    void chooseFirstDegree()
    {
        choose("The Shallows");
        choose("Confirm");
        ASSERT_TRUE(runUntil([] { return channel().isPlaying(); }));
        settle();
    }
    // Returns as soon as the battle has begun, not when it is over. The caller ends it with
    // watch(), and can let something else happen before that.
    void fight(int point)
    {
        make<GreatChannelHandler>()->attack(point, strongestFleets(MultFleetChoicer::GreatChannel));
        ASSERT_TRUE(runUntil([] { return Global::isFighting; }));
    }
    // Lets the current period end and the next one begin.
    void changePeriod()
    {
        // The channel is running already, so isRunning() alone would be true at once. Only another
        // end time shows that the new period is here, and isPlaying() must be false because the
        // player hasn't chosen a degree in it.
        int before = channel().getFlushTime();
        game.server.edit("anna", [](practice::PlayerState& state) {
            int now = client::currentTimeSeconds();
            // Leaves a gap of one second between the periods, so the client also goes through a
            // moment without any.
            state.realm->part<practice::ChannelPeriodState>().endsAt = now + 1;
            state.realm->part<practice::ChannelPeriodState>().nextAt = now + 2;
        });
        EXPECT_TRUE(runUntil([before] { return channel().isRunning() && channel().getFlushTime() != before && !channel().isPlaying(); }));
    }
};

} // namespace

TEST_F(GreatChannelTest, EachDegreeSaysFromWhichLevelOnItIsOpen)
{
    for (int degree : GreatChannelManager::pointDegreeArray)
        EXPECT_THAT(texts(), Contains(HasSubstr("level " + std::to_string(GreatChannelManager::getJoinLimitLevel(degree))))) << degree;
}

TEST_F(GreatChannelTest, AnOpenChestGoesWithItsPeriod)
{
    chooseFirstDegree();
    tap({ 320, director.getDesignSize().height - 454 });
    settle();
    // Must hold first, since the last check would also succeed if the chest had never been open.
    ASSERT_THAT(texts(), Contains("The fort's chest"));
    changePeriod();
    settle();
    EXPECT_THAT(texts(), Not(Contains("The fort's chest")));
}

TEST_F(GreatChannelTest, APlayerTakesAFortAndIsRewardedForHisRank)
{
    chooseFirstDegree();
    EXPECT_THAT(texts(), Contains("Coral Gate"));
    fight(firstPoint);
    watch();
    const GreatPointInfo& won = *channel().getPointInfo(firstPoint);
    EXPECT_GT(won.star, 0);
    EXPECT_EQ(won.getAwardButState(), GreatPointInfo::Claimable);
    // The forts are taken in order: the victory at the first opens the second, which has index 1.
    EXPECT_EQ(channel().getPointArray()[1].state, GreatPointInfo::Open);
    EXPECT_TRUE(channel().isAnythingWaiting());

    long long money = player().getMoney();
    make<GreatChannelHandler>()->getAward(firstPoint);
    ASSERT_TRUE(runUntil([] { return channel().getPointInfo(firstPoint)->isEmptied() || !channel().isAnythingWaiting(); }));
    // Money may come separately from the answer about the chest, so the news is fetched before the
    // amounts are compared.
    hearNews();
    EXPECT_GT(player().getMoney(), money);
    expectSameAfterNewLogin();

    choose("Ranking");
    ASSERT_TRUE(runUntil([] { return channel().getSelfRank().rank > 0; }));
    EXPECT_THAT(texts(), Contains("Anna"));
    choose("Best fights");
    ASSERT_TRUE(waitFor("Level 40"));

    // The page is open when the period ends, so the reward for the rank has to appear on it
    // without another visit.
    choose("Ranking");
    changePeriod();
    ASSERT_TRUE(runUntil([] { return channel().getRankAwardState(); }));
    settle();
    EXPECT_EQ(channel().getLastWeekRank(), 1);
    choose("Claim");
    ASSERT_TRUE(runUntil([] { return !channel().getRankAwardState(); }));
    EXPECT_TRUE(waitFor("Claimed"));
}

TEST_F(GreatChannelTest, FleetsThatAClosedFortTurnsAwayAreKept)
{
    chooseFirstDegree();
    const MultFleetChoicer fleets = strongestFleets(MultFleetChoicer::GreatChannel);
    // The first fort hasn't been taken, so the second is still closed and the attack is refused.
    // The choice of fleets must be kept all the same.
    make<GreatChannelHandler>()->attack(firstPoint + 1, fleets);
    ASSERT_TRUE(waitFor("Take the fort before this one first."));
    EXPECT_TRUE(fleets.isAsKept());
}

TEST_F(GreatChannelTest, EachLookAtTheRankingTellsWhatHoldsNow)
{
    chooseFirstDegree();
    fight(firstPoint);
    watch();
    choose("Ranking");
    ASSERT_TRUE(runUntil([] { return channel().getSelfRank().rank > 0; }));
    choose("Best fights");
    constexpr int stars = 77;
    // Changed only on the server and without news for the client. The 77 can reach the page only
    // if the second visit asks again instead of showing the old list.
    game.server.edit("anna", [](practice::PlayerState& state) { state.part<practice::ChannelState>().points.front().stars = stars; });
    choose("Ranking");
    EXPECT_TRUE(waitFor(std::to_string(stars)));
}

TEST_F(GreatChannelTest, WhoeverHasntFoughtHasNoPlaceEvenIfTheServerGuardsHisPort)
{
    game.server.edit("anna", [](practice::PlayerState& anna) {
        // Gives Anna a fleet that guards her port. It must not be taken for one that she has sent
        // to the channel.
        anna.standingFleet = anna.ships;
        for (int degree : { 1, 2, 3 })
            for (const practice::ChannelResult& result :
                practice::channelRanking(*anna.realm, degree, anna.realm->part<practice::ChannelPeriodState>().endsAt))
                EXPECT_NE(result.player->name, anna.name);
    });
}

TEST_F(GreatChannelTest, APeriodThatEndsDuringTheReplayLeavesItsStarsBehind)
{
    chooseFirstDegree();
    fight(firstPoint);
    // The period changes while the replay is still running. watch() then ends a battle of the old
    // period, whose stars must not be entered into the new one.
    changePeriod();
    watch();
    chooseFirstDegree();
    EXPECT_EQ(channel().getPointInfo(firstPoint)->star, 0);
    EXPECT_EQ(channel().getPointArray().size(), 3u);
}

TEST_F(GreatChannelTest, WhatThisGameDoesntKnowIsShownEmpty)
{
    // Too large for a signed short, in which it would become 60000 - 65536 = -5536. The client has
    // to read it as unsigned to get the same number back.
    constexpr int unknown = 60000;
    client::IoBuffer push;
    // The fields follow each other without names, so their order and widths must be those that the
    // client reads. The unknown fort is written first, to show that the client sorts it to the
    // end.
    push.writeByte(86);
    push.writeByte(2);
    for (int point : { unknown, firstPoint }) {
        push.writeShort(point);
        push.writeByte(0);
        push.writeByte(GreatPointInfo::Closed);
        push.writeByte(0);
    }
    push.writeInt(600);
    push.writeInt(700);
    push.writeByte(1);
    push.writeBoolean(false);
    push.writeShort(0);
    push.writeByte(0);
    game.server.push("anna", ClientPort::news, push);
    ASSERT_TRUE(runUntil([] { return channel().getPointArray().size() == 2; }));
    EXPECT_EQ(channel().getPointArray()[1].pointSid, unknown) << "it comes last";
    EXPECT_EQ(channel().getPointArray()[0].getAwardButState(), GreatPointInfo::NotClaimable) << "a closed fort has given nothing";
    settle();
    // The fort that the client does know is still shown, so the unknown one doesn't spoil the
    // page.
    EXPECT_THAT(texts(), Contains("Coral Gate"));
}

TEST_F(GreatChannelTest, InventedCaptainsWinTheBestFightsWithTheFleetsOfTheirLevel)
{
    // A world of its own, apart from the server that the fixture plays on, so that only the
    // invented captains are in it.
    practice::World world;
    practice::addStrangers(world);
    practice::RealmState& realm = *world.realms[0];
    practice::beginChannel(realm, client::currentTimeSeconds());
    int fights = 0, usual = 0;
    for (int degree : GreatChannelManager::pointDegreeArray)
        for (const practice::ChannelRecordState* record :
            practice::recordsOf(realm, degree, realm.part<practice::ChannelPeriodState>().endsAt)) {
            // The replay is turned into bytes and read back with the client's own code, so the
            // ships are counted as a player would see them.
            const std::string bytes = practice::bytesOf(record->replay);
            client::IoBuffer replay;
            replay.write(bytes.data(), static_cast<int>(bytes.size()));
            engine::Dictionary info;
            FightManager::Events events;
            FightManager::bytesReadTotalCommonBattleData(&replay, info, events);
            int sent = 0, own = 0;
            // Only team 0 counts, the side of the captain who sent the fleets. His opponents add
            // 0.
            for (const auto& ships : events.front()->getFighterArray())
                sent += ships->getTeam() == 0 ? ships->getNum() : 0;
            for (const practice::FleetState& ships : practice::fullFleetOf(*realm.find(record->name)))
                own += ships.count;
            ++fights;
            // Adds 1 if the captain sent exactly the ships that his full fleet has. Two of the
            // nine may differ.
            usual += sent == own;
        }
    EXPECT_EQ(fights, 9);
    EXPECT_GE(usual, 7) << "now and then, one borrows ships";
}

TEST_F(GreatChannelTest, TheListsSayThatTheyAreEmptyOnlyOnceTheServerHasToldThem)
{
    const std::pair<const char*, std::string> pages[] { { "Ranking", Global::translate("great_rank_empty") },
        { "Best fights", Global::translate("great_rankTop_empty") } };
    for (const auto& [page, emptyText] : pages) {
        tapOn(page);
        // Looks right after the tap, before the answer can be in. At that moment an empty list
        // only means that nothing is known yet.
        EXPECT_FALSE(isShown(emptyText));
        EXPECT_TRUE(waitFor(emptyText));
        settle();
    }
}

TEST_F(GreatChannelTest, AnOldPageDoesntJoinANewRanking)
{
    auto page = [](int players) {
        client::IoBuffer reply;
        reply.writeByte(1);
        reply.writeByte(players);
        // Runs once more than the count says: page(20) holds 21 entries. The extra one stands
        // behind the list and isn't part of the ranking.
        for (int i = 0; i <= players; ++i) {
            reply.writeUtf("Bob");
            reply.writeShort(firstPoint);
            reply.writeByte(1);
            reply.writeShort(9);
            reply.writeInt(100);
        }
        reply.writeBoolean(players > 0);
        return reply;
    };
    client::IoBuffer first = page(20), second = page(5);
    channel().bytesReadRank(first, 1);
    EXPECT_TRUE(channel().getRanking(1).hasMore);
    EXPECT_EQ(channel().getNextPage(1), 2);
    EXPECT_EQ(channel().getSelfRank().rank, 0) << "the player has another degree";
    // All entries have the same name, as if a player had moved to the next page between two
    // requests. The 20 of the first page and this one leave a single player.
    client::IoBuffer overtaken = page(1);
    channel().bytesReadRank(overtaken, 2);
    EXPECT_EQ(channel().getRanking(1).players.size(), 1u) << "nobody is in it twice";
    channel().clearRankData();
    // After the clearing, the ranking starts again at page 1. A page 2 that was still on its way
    // belongs to the old list and has to be dropped.
    channel().bytesReadRank(second, 2);
    EXPECT_TRUE(channel().getRanking(1).players.empty());
}
