/*
 * Writes the blocks of a race as the server sends them, reads them into a WarActivity and asks it
 * for matches, rewards and rankings. The first test sets up a race with a full block, then changes
 * scores and reward states with a shorter update that refers to matches and steps by number. The
 * second reads rankings before the block of another race, since that block has to discard them.
 */
#include "game/activity/WarActivity.h"
#include "client/ClientHelpers.h"
#include "client/IoBuffer.h"
#include "game/activity/EfficientPromotion.h"
#include "server/Records.h"
#include "stage/PlayerStage.h"

using engine::make;

namespace {

constexpr int arena = 3;

class WarActivityTest : public PlayerStage {
protected:
    static void writeInts(client::IoBuffer& buffer, std::initializer_list<int> numbers)
    {
        for (int number : numbers)
            buffer.writeInt(number);
    }
    static void writeSteps(client::IoBuffer& buffer, const std::vector<std::pair<int, int>>& places)
    {
        buffer.writeShort(static_cast<int>(places.size()));
        for (std::size_t i = 0; i < places.size(); ++i) {
            // The index doubles as the step's number, by which updates name it. The pair holds the
            // first and last value that the step covers: points in a match, places in a ranking.
            buffer.writeShort(static_cast<int>(i));
            writeInts(buffer, { places[i].first, places[i].second, 100 });
            buffer.writeByte(MilitaryMatchRewardInfo::NotClaimable);
            practice::writeRewards(buffer, { { AwardObj::Gems, 50 } });
        }
    }
};

} // namespace

TEST_F(WarActivityTest, PointsReachStepsOfTheirOwnMatch)
{
    auto race = make<WarActivity>();
    client::IoBuffer block;
    // The third number is the end of the race.
    writeInts(block, { 10, 20, 30, 0, 0 });
    block.writeByte(1);
    block.writeByte(arena);
    block.writeInt(40);
    block.writeUtf("arena");
    writeSteps(block, { { 1, 100 }, { 101, 200 } });
    race->bytesRead(&block);
    EXPECT_EQ(race->getActivityEndTime(), 30);

    client::IoBuffer news;
    writeInts(news, { 0, 0 });
    news.writeByte(2);
    // The unknown match comes before the arena and the unknown step 9 before step 1, so their
    // bytes have to be read through, or the values behind them would land in the wrong place.
    for (int match : { 7, arena }) { // the race has no match 7
        news.writeByte(match);
        news.writeInt(150);
        news.writeShort(2);
        for (int step : { 9, 1 }) {
            news.writeShort(step);
            news.writeByte(MilitaryMatchRewardInfo::Claimable);
        }
    }
    race->updateWithData(&news);
    EXPECT_FALSE(news.hasFailed());
    EXPECT_EQ(race->getOneMatchInfoWithMatchType(arena)->getCurrentScore(), 150);
    // 150 points lie past step 0, which ends at 100, yet its state stays: it comes from the server
    // and isn't worked out from the score.
    EXPECT_EQ(race->getOneRewardInfoWithMatchType_RewardType(arena, 0)->getStatus(), MilitaryMatchRewardInfo::NotClaimable);
    EXPECT_EQ(race->getOneRewardInfoWithMatchType_RewardType(arena, 1)->getStatus(), MilitaryMatchRewardInfo::Claimable);
    EXPECT_FALSE(race->getOneMatchInfoWithMatchType(7));
}

TEST_F(WarActivityTest, ARankingKnowsThePlayerAndWhatHisPlaceBrings)
{
    auto race = make<WarActivity>();
    client::IoBuffer reply;
    reply.writeShort(2);
    for (int type : { MilitaryMatchRankList::Players, MilitaryMatchRankList::Alliances }) {
        reply.writeByte(type);
        writeSteps(reply, { { 1, 1 }, { 2, 10 } });
        reply.writeShort(3);
        // The place is the position in the list. Anna stands first and third, and the later entry
        // counts.
        for (const char* name : { "Anna", "Bob", "Anna" }) {
            reply.writeUtf(name);
            reply.writeInt(500);
            reply.writeByte(0);
            reply.writeByte(12);
        }
    }
    race->bytesReadTheRankListDict(&reply);
    auto* players = race->getOneMilitaryMatchRankListWithType(MilitaryMatchRankList::Players);
    ASSERT_TRUE(players->getSelfCompetitorInfo());
    EXPECT_EQ(players->getSelfCompetitorInfo()->getRank(), 3);
    // None of the ranked alliances is Anna's.
    EXPECT_FALSE(race->getOneMilitaryMatchRankListWithType(MilitaryMatchRankList::Alliances)->getSelfCompetitorInfo());
    // Place 10 falls in the step from 2 to 10, whose last place is included; place 0 lies before
    // the first step.
    EXPECT_EQ(race->getOneRewardInfoWithRanklistType_Rank(MilitaryMatchRankList::Players, 10)->getEndRank(), 10);
    EXPECT_FALSE(race->getOneRewardInfoWithRanklistType_Rank(MilitaryMatchRankList::Players, 0));

    const int now = client::currentRectifiedTimeSeconds();
    client::IoBuffer nextRace;
    writeInts(nextRace, { now + 1, now + 50, now + 60, 0, 0 }); // begins now, by the server's clock
    nextRace.writeByte(0);
    race->bytesRead(&nextRace);
    EXPECT_FALSE(race->getOneMilitaryMatchRankListWithType(MilitaryMatchRankList::Players));
    EfficientPromotion row;
    race->tellTimes(row);
    EXPECT_EQ(row.getTime(), now + 60);
}
