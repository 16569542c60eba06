/*
 * Sends activity records to the game as a server would and checks what its rows, activity objects
 * and events make of them. Two ways lead in: moveRounds ages the practice server's calendar, and a
 * new login or the running game picks up the change, while push wraps hand-written records for the
 * activity port. The game takes both in as it runs, so the tests wait with runUntil before they
 * judge. The last test goes past the server and feeds data objects directly.
 */
#include "client/ClientHelpers.h"
#include "client/IoBuffer.h"
#include "common/ClientPort.h"
#include "game/activity/ActivityManager.h"
#include "game/activity/DiceActivity.h"
#include "game/activity/EfficientPromotionsHandler.h"
#include "game/activity/HotSellBagActivity.h"
#include "game/activity/LevelQuestActivity.h"
#include "game/activity/MarivoPromotionsManager.h"
#include "game/activity/The_ship_of_activity.h"
#include "server/LocalTime.h"
#include "server/PlayerState.h"
#include "server/RealmState.h"
#include "server/activities/Calendar.h"
#include "stage/PlayerStage.h"

using testing::Contains;

namespace {

constexpr int pushRecords = 68;

class ActivitiesTest : public PlayerStage {
protected:
    static int now() { return client::currentRectifiedTimeSeconds(); }
    static EfficientPromotion* rowOf(int type) { return EfficientPromotionsHandler::find(type); }
    void moveRounds(int seconds)
    {
        // Both times move back by the same amount, so their distance stays as it was and the
        // rounds grow older without real waiting.
        game.server.edit("anna", [seconds](practice::PlayerState& anna) {
            anna.realm->part<practice::CalendarState>().begunAt -= seconds;
            anna.realm->part<practice::CalendarState>().toldAt -= seconds;
        });
    }
    void push(const client::IoBuffer& records)
    {
        client::IoBuffer push;
        push.writeByte(pushRecords);
        // The records are copied behind the type byte without being read, so the caller's buffer
        // stays whole.
        push.write(records.unread().data(), records.length());
        game.server.push("anna", ClientPort::activity, push);
    }
    static void writeBags(client::IoBuffer& records, int end)
    {
        records.writeShort(HotSellBagActivity::type);
        records.writeInt(0);
        records.writeInt(end);
    }
};

} // namespace

TEST_F(ActivitiesTest, OneEndsAndBeginsAgainWithoutANewLogin)
{
    constexpr int untilItsEnd = 1500, pause = 360;
    ASSERT_TRUE(ActivityManager::find<MarivoPromotionsManager>());
    EfficientPromotionsHandler::renewActivities();
    ASSERT_TRUE(rowOf(The_ship_of_activity::type));
    EXPECT_FALSE(rowOf(MarivoPromotionsManager::type)); // the sailing era is a page beside the ship and has no row of its own

    moveRounds(untilItsEnd);
    logInAnew();
    EfficientPromotionsHandler::renewActivities();
    EXPECT_FALSE(ActivityManager::find<The_ship_of_activity>());
    EXPECT_FALSE(rowOf(The_ship_of_activity::type));

    // Events of the login could otherwise satisfy the checks below. No login follows from here, so
    // the row has to come back while the game runs.
    events.clear();
    moveRounds(pause);
    ASSERT_TRUE(runUntil([] { return rowOf(The_ship_of_activity::type); }));
    EXPECT_GT(EfficientPromotionsHandler::secondsLeft(The_ship_of_activity::type), 0);
    EXPECT_THAT(events, Contains(EfficientPromotionsHandler::eventReplaced));
    EXPECT_THAT(events, Contains(EfficientPromotionsHandler::eventNews));
}

TEST_F(ActivitiesTest, ANewRecordTakesItsRowAlong)
{
    client::IoBuffer records;
    records.writeByte(2);
    writeBags(records, now() + 100);
    writeBags(records, now() + 50); // replaces the first record, which has the same type
    push(records);
    EXPECT_TRUE(runUntil([] { return EfficientPromotionsHandler::secondsLeft(HotSellBagActivity::type) <= 50; }));

    client::IoBuffer over;
    over.writeByte(1);
    // An end that equals the present second is already over.
    writeBags(over, now());
    push(over);
    EXPECT_TRUE(runUntil([] { return !rowOf(HotSellBagActivity::type); }));
}

TEST_F(ActivitiesTest, NothingBehindAnUnknownTypeIsTaken)
{
    client::IoBuffer records;
    records.writeByte(3);
    writeBags(records, now() + 100);
    // The length of a record of a strange type can't be known, so the start of the next one can't
    // be found. The third record's end of 0 would end the activity if it were read.
    records.writeShort(12345);
    writeBags(records, 0);
    push(records);
    EXPECT_TRUE(runUntil([] { return EfficientPromotionsHandler::secondsLeft(HotSellBagActivity::type) <= 100; }));
    hearNews();
    EXPECT_GT(EfficientPromotionsHandler::secondsLeft(HotSellBagActivity::type), 50);
}

TEST_F(ActivitiesTest, BoardsBeginAndEndWhereTheDataSaysSo)
{
    const auto& squares = DiceActivity::diceActivityPointArray;
    ASSERT_FALSE(squares.empty());
    // A step equal to the number of squares gives the last square, and so does -1.
    EXPECT_EQ(DiceActivity::getDiceActivityPointByStep(static_cast<int>(squares.size())), squares.back());
    EXPECT_EQ(DiceActivity::getDiceActivityPointByStep(-1), squares.back());

    client::IoBuffer body;
    body.writeShort(20);
    body.writeInt(now() + 100);
    for (int number : { 1, 5, 0 }) // draws used, most draws, and the quest drawn: 0 for none yet
        body.writeShort(number);
    LevelQuestActivity draw;
    draw.bytesRead(&body);
    EXPECT_EQ(draw.getCurrentLevelQuestSid(), LevelQuestActivity::theLevelQuestsSidArray.front());
    // One target could differ from the current quest by luck, so fifty are asked for.
    for (int i = 0; i < 50; ++i)
        ASSERT_NE(draw.getOneLevelQuestInfoAsNewTarget()->getSid(), draw.getCurrentLevelQuestSid());
}
