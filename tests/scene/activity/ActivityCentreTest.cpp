/*
 * Tests the list of activities and the bulletins beside it: which rows there are, in what order,
 * what they say about their time, and what is marked as new, unread or ready to be claimed. Some
 * tests put promotions straight into the static array of EfficientPromotionsHandler; others change
 * the local server's state or push a block and then wait for the game to hear of it. Times in the
 * promotions are made with now(), which allows for the gap between the clocks, while the edits of
 * the server's bosses use the device's time.
 */
#include "client/ClientHelpers.h"
#include "common/ClientPort.h"
#include "engine/file/Settings.h"
#include "game/activity/ActivityManager.h"
#include "game/activity/EfficientPromotionsHandler.h"
#include "game/activity/MarivoPromotionsManager.h"
#include "game/activity/The_ship_of_activity.h"
#include "game/mail/EmailHandler.h"
#include "game/mail/NewsHandler.h"
#include "game/main/MainRequests.h"
#include "sample/campaign/Accumulation.h"
#include "scene/activity/PromotionDoor.h"
#include "scene/activity/PromotionPage.h"
#include "scene/mail/BulletinPage.h"
#include "server/LocalTime.h"
#include "server/PlayerState.h"
#include "server/RealmState.h"
#include "server/boss/SeaBosses.h"
#include "server/mail/MailboxState.h"
#include "server/tasks/Deeds.h"
#include "stage/Block.h"
#include "stage/PlayerStage.h"

using engine::make;
using engine::Ref;
using testing::Contains;
using testing::Not;

namespace {

class ActivityCentreTest : public PlayerStage {
protected:
    // Tells the game that the server's clock is an hour behind the device's.
    ActivityCentreTest()
    {
        client::setTimeGap(-3600);
        EfficientPromotionsHandler::m_promotionArray.clear();
    }
    // With the gap set above, the device's plain clock reads 3600 seconds more than this. Code
    // that used it by mistake would take a promotion with 30 seconds left for one that ended long
    // ago.
    static int now() { return client::currentRectifiedTimeSeconds(); }
    static Ref<EfficientPromotion> promotion(int id, int time, int awardTime = 0)
    {
        auto promotion = make<EfficientPromotion>();
        promotion->setId(id);
        promotion->setTime(time);
        promotion->setAwardTime(awardTime);
        return promotion;
    }
    // Replaces the whole array before opening the screen, so the screen starts with exactly these
    // promotions.
    void list(std::vector<Ref<EfficientPromotion>> promotions)
    {
        EfficientPromotionsHandler::m_promotionArray = std::move(promotions);
        open("EfficientPromotionsScene");
    }
};

} // namespace

TEST_F(ActivityCentreTest, ARowCountsDownAndGoesWithItsActivity)
{
    constexpr int feast = 42, rebate = 12, sale = 5;
    player().getRechargeRebatePromotion().push_back(1);
    list({ promotion(feast, now() + 30), promotion(rebate, now() + 30), promotion(sale, now() + 230) });
    EXPECT_THAT(texts(), Contains("A feast in port"));
    // 230 seconds are 3m50s, so the beginning of this text stays right even if up to 50 seconds go
    // by until it is read.
    EXPECT_THAT(texts(), Contains(testing::StartsWith("Ends in 3m")));
    // Only what happens in the next 31 seconds shall be counted.
    events.clear();
    pass(31);
    EXPECT_THAT(texts(), Not(Contains("A feast in port")));
    EXPECT_THAT(texts(), Contains("It's over")); // the row of an ended promotion stays until the server sends a new list
    // With its end, the rebate is also taken from the player's own list, where it was entered
    // above.
    EXPECT_TRUE(player().getRechargeRebatePromotion().empty());
    EXPECT_EQ(countEvents(EfficientPromotionsHandler::eventReplaced), 1) << "the list isn't built anew each second";

    constexpr int pushRecords = 68;
    client::IoBuffer begins; // the server's push with the records of all activities; here there are none
    begins.writeByte(pushRecords);
    begins.writeByte(0);
    game.server.push("anna", ClientPort::activity, begins);
    EXPECT_TRUE(waitFor("Full sacks"));
}

TEST_F(ActivityCentreTest, TheNianIsListedWhileItIsAtSea)
{
    constexpr int nianFight = 15, nian = 1001, hours = 5000;
    // Replaces the bosses of the realm by a single one that changes 5000 seconds from now. The
    // client learns of it by asking, and the tolerance below covers the time this takes.
    game.server.edit("anna", [](practice::PlayerState& anna) {
        anna.realm->part<practice::SeaBossesState>().all
            = { { .sid = nian, .cell = 1000, .changesAt = client::currentTimeSeconds() + hours } };
    });
    askWhatIsOn();
    ASSERT_TRUE(EfficientPromotionsHandler::find(nianFight));
    EXPECT_NEAR(EfficientPromotionsHandler::secondsLeft(nianFight), hours, 60);

    game.server.edit("anna", [](practice::PlayerState& anna) {
        anna.realm->part<practice::SeaBossesState>().all.front().changesAt = client::currentTimeSeconds();
        // Setting the time alone changes nothing yet: the realm has to be advanced to that moment
        // for the boss to leave, and hearNews() then lets the client find out.
        anna.realm->advance(client::currentTimeSeconds());
    });
    hearNews();
    EXPECT_FALSE(EfficientPromotionsHandler::find(nianFight));
}

TEST_F(ActivityCentreTest, EachRowLeadsToAScreenAndTheBackKeyToTheList)
{
    askWhatIsOn();
    open("EfficientPromotionsScene");
    auto front = [this] { return director.getRunningScene()->getChildren().back(); };
    // The list's own node is kept for comparison: after the key it must be the same node in front,
    // not a list opened anew.
    const Ref<engine::Node> list = front();
    // Goes through a copy, since the screens opened here may renew the array, which would make the
    // iterators invalid.
    for (const auto& promotion : std::vector(EfficientPromotionsHandler::m_promotionArray)) {
        SCOPED_TRACE(promotion->getId());
        if (!PromotionDoor::isThere(promotion->getId()))
            continue;
        PromotionDoor::open(*promotion);
        settle();
        EXPECT_NE(front(), list);
        pressBack();
        EXPECT_EQ(front(), list);
    }
}

TEST_F(ActivityCentreTest, RowsTellWhatTheirTimeMeans)
{
    // A fixed time instead of the clock makes the texts exact.
    const int at = 1000;
    // What the two times mean depends on the activity. For 31 the award time is the beginning:
    // with 60 seconds until then it says "Begins in 1m0s", and after that it counts to its end.
    // For 19 the award time ends the activity and the other time closes the claims. When no second
    // is left, it is over. For 14 a time of 0 means that there is no end to tell.
    struct {
        int id, time, awardTime;
        const char* text;
    } cases[] {
        { 5, at + 60, 0, "Ends in 1m0s" },
        { 31, at + 90, at + 60, "Begins in 1m0s" },
        { 31, at + 60, at - 1, "Ends in 1m0s" },
        { 19, at + 90, at + 60, "Ends in 1m0s" },
        { 19, at + 60, at - 1, "Over. Claims close in 1m0s" },
        { 19, at, at - 1, "It's over" },
        { 29, 0, at + 60, "Ends in 1m0s" }, // the activity "Days at sea" tells its end in the award time
        { 14, 0, 0, "Claim your reward!" },
        { 14, at + 60, 0, "Ends in 1m0s" },
        { 18, at + 60, 0, "Ends in 1m0s" },
    };
    for (const auto& one : cases)
        EXPECT_EQ(PromotionPage::timeText(*promotion(one.id, one.time, one.awardTime), at), one.text) << one.id;
}

TEST_F(ActivityCentreTest, StepsOfGemsAreClaimedWhileTheyAreOn)
{
    constexpr int recharge = 13;
    auto step = make<Accumulation>();
    step->setState(true);
    player().getAccumulationRechargeArray() = { step };
    // The same step can be claimed with 60 seconds left but not with 0, so the second of the end
    // no longer counts as being on.
    for (int left : { 60, 0 })
        EXPECT_EQ(EfficientPromotionsHandler::hasClaim(*promotion(recharge, now() + left)), left > 0);
}

TEST_F(ActivityCentreTest, RowsHaveOneOrder)
{
    const int at = 1000;
    // 39 and 35 end together and still have a fixed order. 24 stands before 25 though its time is
    // later, 500 seconds against 20; its award time is the earlier one, 10 against 15. 5 precedes
    // 4, which ends a second later, and 14, without an end, is last.
    const std::vector inOrder { promotion(39, at + 900), promotion(35, at + 900), promotion(24, at + 500, at + 10),
        promotion(25, at + 20, at + 15), promotion(5, at + 1), promotion(4, at + 2), promotion(14, 0) };
    // Compares all 49 pairs, each in both directions and each promotion with itself. The latter
    // must give false, since sorting needs a strict order.
    for (std::size_t i = 0; i < inOrder.size(); ++i)
        for (std::size_t j = 0; j < inOrder.size(); ++j)
            EXPECT_EQ(PromotionPage::comesBefore(*inOrder[i], *inOrder[j], at), i < j) << i << " " << j;
}

TEST_F(ActivityCentreTest, TheSailingEraPaysItsTreasureAndLeadsToTheMap)
{
    EfficientPromotionsHandler::renewActivities();
    // Leaves one row, so that there is only one "Go" to choose.
    std::erase_if(EfficientPromotionsHandler::m_promotionArray, [](const auto& one) { return one->getId() != The_ship_of_activity::type; });
    open("EfficientPromotionsScene");
    choose("Go");
    ASSERT_TRUE(waitFor("Sailing era"));
    settle();
    choose("Sailing era");
    ASSERT_THAT(texts(), Contains("First Sails"));
    EXPECT_FALSE(EfficientPromotionsHandler::hasClaim());
    // Notes the deed on the server; the client knows of it only once it has heard the news.
    game.server.edit("anna", [](practice::PlayerState& anna) { note(anna, practice::Deed::Ship, 5); });
    hearNews();
    ASSERT_TRUE(waitFor("Done"));
    EXPECT_TRUE(EfficientPromotionsHandler::hasClaim()) << "a mark leads him there";
    // Read before the claim, because the test asks only whether the gems have grown, not by how
    // many.
    const auto gems = player().getGemNum();
    tapOn("Claim");
    ASSERT_TRUE(runUntil([&] { return player().getGemNum() > gems; }));
    closePane();
    EXPECT_THAT(texts(), Contains("Purple Traders"));

    MarivoPromotionsManager::jumpTo(4); // the task of point 4 is done at sea
    pass(1);
    // The jump must ask for the world map once and close both the era's page and the list below
    // it.
    EXPECT_EQ(countEvents(MainRequests::eventWorld), 1);
    EXPECT_THAT(texts(), Not(Contains("Purple Traders")));
    EXPECT_THAT(texts(), Not(Contains("What's on")));
}

TEST_F(ActivityCentreTest, ABulletinBringsItsGiftOnce)
{
    list({});
    ASSERT_TRUE(waitFor("Fair winds for traders")); // the bulletins are shown first, since no promotion is on
    tapOn("Fair winds for traders");
    ASSERT_TRUE(waitFor("Claim"));
    settle();
    constexpr int prop = 2051;
    // The player may own some of this prop already, so the gift shows as a growth of the number.
    const int before = player().getPropNum(prop);
    tapOn("Claim");
    EXPECT_TRUE(runUntil([&] { return player().getPropNum(prop) > before; }));
    closePane();
    EXPECT_THAT(texts(), testing::AllOf(Contains(Global::translate("dailyScene_Button")), Not(Contains("Claim"))));
    engine::Settings::instance().reload(); // the game reads its settings like this when it starts again
    // After the reload this answer can come only from what was saved. Bulletin 2 shows that the
    // note is kept for each bulletin and not for all together.
    EXPECT_TRUE(EmailHandler::isBulletinAwardTaken(3));
    EXPECT_FALSE(EmailHandler::isBulletinAwardTaken(2));
}

// The server never learns that the player has read a pushed bulletin.
TEST_F(ActivityCentreTest, APushedBulletinStaysRead)
{
    constexpr int id = 3, hour = 3600;
    auto& bulletins = EfficientPromotionsHandler::m_bulletinArray;
    // Looks the bulletin up anew at each call, since the array is replaced meanwhile. The id must
    // be in the array, as the result of the search is used without a check; that's why the list is
    // awaited first.
    auto isRead = [&] { return (*std::ranges::find(bulletins, id, &EfficientPromotion::getBulletinId))->getIsRead(); };
    list({});
    ASSERT_TRUE(waitFor("Fair winds for traders"));
    EXPECT_FALSE(isRead());
    // The push has the id of a bulletin that is already listed and brings a new title and text for
    // it.
    game.server.push("anna", ClientPort::news, Block().b(46).i(id, now(), now() + hour).t("Fog").t("Ring your bells.").buffer);
    ASSERT_TRUE(waitFor("Fog"));
    tapOn("Fog");
    ASSERT_TRUE(waitFor("Ring your bells."));
    make<EmailHandler>()->getBulletins();
    // A fetched list has no contents, while the pushed bulletin had one. An empty content in front
    // thus tells that the server's answer has arrived.
    ASSERT_TRUE(runUntil([&] { return bulletins.front()->getContent().empty(); }));
    EXPECT_TRUE(isRead());

    for (const auto& bulletin : bulletins)
        EfficientPromotionsHandler::noteRead(*bulletin);
    // Noting the bulletins as read doesn't clear the player's mark by itself; it goes only after
    // the news have been asked for.
    EXPECT_TRUE(player().getHasNewBulletin());
    make<NewsHandler>()->ask();
    EXPECT_TRUE(runUntil([] { return !player().getHasNewBulletin(); })) << "the port marks nothing that the board doesn't";

    const std::size_t all = bulletins.size();
    // With one bulletin missing, the size can be right again only if the new login fetches the
    // list. Without this line the check would hold at once.
    bulletins.pop_back();
    logInAnew();
    EXPECT_TRUE(runUntil([&] { return bulletins.size() == all; })) << "who was away hears what was posted meanwhile";
}

TEST_F(ActivityCentreTest, UnreadBulletinsAreMarkedAfterANewLoginToo)
{
    constexpr int sale = 5;
    auto areUnread = [] { return BulletinPage::countUnread() > 0; };
    // A promotion that is on keeps the list from opening with the bulletins, where they could be
    // read by being shown.
    EfficientPromotionsHandler::m_promotionArray = { promotion(sale, now() + 1000) };
    for (const char* screen : { "EfficientPromotionsScene", "BulletinScene" }) { // neither opens with the page of the bulletins
        SCOPED_TRACE(screen);
        open(screen);
        ASSERT_TRUE(runUntil(areUnread));
        logInAnew();
        EXPECT_TRUE(runUntil(areUnread));
        pressBack();
    }
}

TEST_F(ActivityCentreTest, BulletinsStayForAWeek)
{
    constexpr int day = 24 * 3600;
    // Puts the start of the bulletins six days back before the list is opened. At that point one
    // of the two bulletins named below is still on the board and the other is gone.
    game.server.edit(
        "anna", [](practice::PlayerState& anna) { anna.part<practice::MailboxState>().bulletinsSince = anna.clock - 6 * day; });
    list({});
    ASSERT_TRUE(waitFor("Fair winds for traders"));
    EXPECT_THAT(texts(), Not(Contains("Welcome to the harbour")));
}

TEST_F(ActivityCentreTest, WhatHasBegunIsNewUntilThePlayerHasSeenIt)
{
    constexpr int sale = 5, offers = 4, halfAnHour = 1800;
    auto countNew = [this] { return std::ranges::count(texts(), Global::translate("promotion_new")); };
    list({ promotion(sale, now() + 1000), promotion(offers, now() + 1000) });
    EXPECT_EQ(countNew(), 2);
    pass(1);
    // Two marks are kept apart: seeing the list is enough for hasNew(), but a row stays new until
    // its own screen has been opened. So the count falls by one after the jump below.
    EXPECT_FALSE(EfficientPromotionsHandler::hasNew()); // the player has seen the list, so the main screen's icon doesn't shine
    choose(Global::translate("jump"));
    pressBack();
    EXPECT_EQ(countNew(), 1);
    pressBack();
    // From here on, what has been seen is known from the saved settings, as after a restart.
    engine::Settings::instance().reload();
    // the later end shows that the offers are on once more
    list({ promotion(sale, now() + 1000), promotion(offers, now() + 1000 + halfAnHour) });
    EXPECT_EQ(countNew(), 1);
}
