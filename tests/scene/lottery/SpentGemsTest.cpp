/*
 * Checks the rewards for spent gems, first in the record alone and then on its screens. The helper
 * read writes a record as bytes and lets UseGFAwardManager parse it, so that stages and prices can
 * be chosen freely. The other tests go through the practice server, where paying gems opens chests
 * and wheels.
 */
#include "client/IoBuffer.h"
#include "game/activity/ActivityManager.h"
#include "game/core/Tell.h"
#include "game/lottery/UseGFAwardManager.h"
#include "scene/lottery/LotteryStage.h"

using SpentGemsTest = LotteryStage;

namespace {

const UseGFAwardManager& spending() { return *ActivityManager::find<UseGFAwardManager>(); }

// Reads a record in which each stage costs a hundred times its number. The claimed stages tell no price.
void read(UseGFAwardManager& record, int spent, const std::set<int>& claimed)
{
    // The order of the bytes matters: three numbers, then the chests, then the wheels, both by
    // rising tag. A claimed stage consists of its flag alone; the others add a price and one
    // prize.
    client::IoBuffer buffer;
    for (int number : { 600, 300, spent })
        buffer.writeInt(number);
    for (bool areWheels : { false, true })
        for (int tag = 1; tag <= UseGFAwardManager::stages; ++tag) {
            if (UseGFAwardManager::isWheel(tag) != areWheels)
                continue;
            buffer.writeBoolean(claimed.contains(tag));
            if (claimed.contains(tag))
                continue;
            buffer.writeInt(100 * tag);
            buffer.writeByte(2);
            buffer.writeInt(2021);
            buffer.writeShort(tag);
        }
    record.bytesRead(&buffer);
    // Nothing may be left over, which shows that the manager has read exactly the fields written
    // here.
    EXPECT_EQ(buffer.length(), 0);
}

} // namespace

TEST_F(SpentGemsTest, TheNextStageIsTheFirstOneThatIsntReached)
{
    std::set<int> all;
    for (int tag = 1; tag <= UseGFAwardManager::stages; ++tag)
        all.insert(tag);
    // Stage 3 costs 300: with 299 spent it is the next one, with 300 it is reached and stage 4 is
    // next. Beyond the last price the next stage stays 25, and once all are claimed nothing more
    // can be had.
    const struct {
        int spent;
        std::set<int> claimed;
        int next;
        bool hasMore;
    } cases[] { { 0, {}, 1, true }, { 299, { 1 }, 3, true }, { 300, { 1, 2 }, 4, true }, { 9999, {}, 25, true }, { 50, all, 25, false } };
    auto record = engine::make<UseGFAwardManager>();
    for (const auto& [spent, claimed, next, hasMore] : cases) {
        SCOPED_TRACE(spent);
        read(*record, spent, claimed);
        // The manager counts its stages from 0, the table from 1.
        EXPECT_EQ(record->getCurStage() + 1, next);
        EXPECT_EQ(record->judgeCanGetAward(), hasMore);
        // Stage 2 costs 200. Being claimed comes first, whatever was spent: in the last case 50
        // gems wouldn't reach it.
        EXPECT_EQ(record->getState(2),
            claimed.contains(2) ? UseGFAwardManager::Claimed
                : spent < 200   ? UseGFAwardManager::NotClaimable
                                : UseGFAwardManager::Claimable);
    }
}

TEST_F(SpentGemsTest, SpentGemsOpenAChestAndTurnAWheel)
{
    // With 250 gems spent, the stages for 50 and 200 are reached and the one for 300 isn't, so its
    // chest only tells its price.
    game.server.edit("anna", [](PlayerState& anna) { anna.payGems(250); });
    open("UseGFAwardScene");
    EXPECT_THAT(texts(), Contains("250 of 300"));
    tapOn("300");
    pass(1);
    EXPECT_THAT(texts(), Contains("Opens after 300 gems"));
    tap({ 20, 20 });
    pass(1);
    tapOn("50");
    ASSERT_NO_FATAL_FAILURE(closePane());
    EXPECT_TRUE(spending().judgeState(1));

    choose("200");
    EXPECT_THAT(texts(), Contains("Spins used: 0/1"));
    choose("Spin");
    pass(longestSpin);
    ASSERT_NO_FATAL_FAILURE(closePane());
    EXPECT_THAT(texts(), Contains("Spins used: 1/1"));
    // The wheel for 200 gems is stage 3, just as the chest for 50 is stage 1.
    EXPECT_TRUE(spending().judgeState(3));
    expectSameAfterNewLogin();
}

TEST_F(SpentGemsTest, ItStaysWithoutAnAnswer)
{
    // The refused request must not close the screen, which has to stay open with its title.
    game.server.misbehave(Fault::Refuse, 1, ServerPort::activity);
    open("UseGFAwardScene");
    EXPECT_THAT(texts(), Contains("Spending pays"));
}

TEST_F(SpentGemsTest, ItsScreensCloseWithoutTheActivity)
{
    open("UseGFAwardScene");
    auto wheel = engine::make<engine::Integer>(3);
    open("DailyLuckLotto_S", wheel.get());
    // Empties the player's parts, so that the activity can't be found any more when the event asks
    // both open screens to look again.
    player().getParts() = {};
    fire(ActivityManager::eventRecords);
    pass(1);
    EXPECT_THAT(texts(), testing::IsEmpty());
}
