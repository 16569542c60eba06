/*
 * Plays the card table: a shuffle begins a deal, cards are turned over for gems one at a time or
 * all together, and new prizes end it. The deal is held by LuckCardActivity, while LuckCardRecord
 * keeps the history of draws for one role on one server. The tests open the screen first and let
 * the shuffling pass before they touch a card. They also cover refused and lost answers, and
 * questions that outlive their screen or activity.
 */
#include "common/ServerPort.h"
#include "engine/file/Settings.h"
#include "engine/touch/KeyDispatcher.h"
#include "game/activity/ActivityManager.h"
#include "game/core/Tell.h"
#include "game/login/LoginHandle.h"
#include "game/lottery/LuckCardActivity.h"
#include "game/lottery/LuckCardRecord.h"
#include "scene/lottery/LotteryStage.h"

using testing::AllOf;

namespace {

const LuckCardActivity& table() { return *ActivityManager::find<LuckCardActivity>(); }

class LuckCardTest : public LotteryStage {
protected:
    static constexpr float shuffling = 4;

    // The screen is opened after LotteryStage has logged in and asked for the activities, which
    // table() relies on.
    LuckCardTest() { open("LuckCardScene"); }
    // Turns over the middle card of the upper row.
    void turnSecondCard()
    {
        tap({ 320, 560 });
        pass(1);
        ASSERT_THAT(texts(), Contains("Turn this card over for 40 gems?"));
        choose("Confirm");
        pass(2);
    }
};

} // namespace

TEST_F(LuckCardTest, OnlyTheServerBeginsADeal)
{
    // The refused request must leave the table as it was, with all cards still showing their
    // prizes. When only the answer is lost, the server has begun the deal, and the client must
    // find that out: no card is known any more.
    game.server.misbehave(Fault::Refuse, 1, ServerPort::activity);
    choose("Shuffle");
    tapOn("Confirm");
    pass(1);
    EXPECT_FALSE(table().getIsBeginDraw());
    EXPECT_EQ(table().getCardPropArray().size(), LuckCardActivity::cards);
    loseTheAnswer([this] { tapOn("Shuffle"); }, ServerPort::activity);
    EXPECT_TRUE(table().getIsBeginDraw());
    EXPECT_TRUE(table().getCardPropArray().empty());
    turnSecondCard();
    EXPECT_TRUE(table().getCardProp(2));
    expectSameAfterNewLogin();
}

TEST_F(LuckCardTest, CardsAreTurnedOverOneByOneAndThenAll)
{
    choose("Shuffle");
    pass(shuffling);
    const auto gems = player().getGemNum();
    // A failed assertion only leaves turnSecondCard itself, so this wrapper is needed to end the
    // test as well.
    ASSERT_NO_FATAL_FAILURE(turnSecondCard());
    hearNews();
    ASSERT_TRUE(table().getCardProp(2));
    EXPECT_LE(player().getGemNum(), gems - 40);
    const int all = table().getDrawAllCardPrice();
    tapOn("Turn all   " + std::to_string(all));
    pass(1);
    choose("Confirm");
    pass(2);
    EXPECT_TRUE(table().isRecordAllCard());
    // The count is exact: one entry more than the deal has cards, although one card was turned
    // over alone and the others together.
    EXPECT_EQ(LuckCardRecord::instance().getDrawPropArray().size(), 1 + LuckCardActivity::cards);

    choose("New prizes: free");
    pass(1);
    EXPECT_FALSE(table().getIsBeginDraw());
    expectSameAfterNewLogin();
    EXPECT_EQ(LuckCardRecord::instance().getDrawPropArray().back(), (LuckCardRecord::Draw { 0, 2 }));
}

TEST_F(LuckCardTest, AQuestionGoesWithTheActivity)
{
    const std::string question = "Turn this card over for 40 gems?";
    choose("Shuffle");
    pass(shuffling);
    tap({ 320, 560 });
    pass(1);
    ASSERT_THAT(texts(), Contains(question));
    // Takes away all activities, as after a login that brings none, and fires the event that the
    // question has to react to.
    ActivityManager::instance() = ActivityManager();
    fire(LoginHandle::eventPlayerReplaced);
    pass(1);
    EXPECT_THAT(texts(), Not(Contains(question)));
}

TEST_F(LuckCardTest, AQuestionWhoseScreenHasClosedBuysNothing)
{
    const std::string question = "Turn this card over for 40 gems?";
    choose("Shuffle");
    pass(shuffling);
    // The back key and the tap come without any time between them, so the card is still there to
    // be tapped. The question then stands without its screen, and its "Confirm" must neither stay
    // open nor cost gems.
    director.getKeyDispatcher().back();
    tap({ 320, 560 }); // taps on a card before the back key has closed the screen
    pass(2);
    ASSERT_THAT(texts(), AllOf(Contains(question), Not(Contains("Six cards"))));
    const auto gems = player().getGemNum();
    tapOn("Confirm");
    hearNews();
    EXPECT_THAT(texts(), Not(Contains(question)));
    EXPECT_EQ(player().getGemNum(), gems);
}

TEST_F(LuckCardTest, ARoleOfTheSameNameElsewhereHasARecordOfItsOwn)
{
    using engine::Settings;
    const std::string here = Settings::instance().getText(LoginHandle::LAST_SERVER_ID);
    // One store is read under two server ids, so it has to look up the id at each reading and not
    // just when it is made.
    const RoleStore stored("luck_card_record");
    LuckCardRecord::instance().beginDeal();
    EXPECT_EQ(stored.read().size(), 2);
    Settings::instance().setText(LoginHandle::LAST_SERVER_ID, here + "1");
    EXPECT_TRUE(stored.read().empty());
    // The first id must be back before tellEnd, since the end clears the record of the server that
    // is set at that moment. It also leaves the setting as it was found.
    Settings::instance().setText(LoginHandle::LAST_SERVER_ID, here);
    table().tellEnd();
    EXPECT_TRUE(stored.read().empty());
}
