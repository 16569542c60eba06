/*
 * Tests the war in which alliances bid for islands and then fight over them: first the sums of a
 * single bid, then the screens. The fixture opens the war's scene once. After that the tests push
 * blocks whose first byte tells the kind of news, such as 2 for a stage and 3 for an island, and
 * check the texts or the shared BiddingWar object. The order of the stages matters, because
 * passing from one war to the next clears the fights and the enrolled fleet.
 */
#include "game/alliancewar/BiddingWar.h"
#include "client/ClientHelpers.h"
#include "game/alliance/Alliance.h"
#include "game/alliancewar/AllianceWarPort.h"
#include "game/alliancewar/IslandBid.h"
#include "game/core/Openable.h"
#include "game/mail/Email.h"
#include "server/PlayerState.h"
#include "stage/Block.h"
#include "stage/PlayerStage.h"

using namespace engine;
using testing::Contains;
using testing::IsSupersetOf;
using testing::Not;

TEST(IslandBidTest, NobodyBidsMoreThanHisAllianceHas)
{
    // A first bid starts at the base and needs more money than that: 1000 isn't enough, 1005 is.
    // Each raise adds the step but stops at the money, so with 1005 one raise gives 1005 instead
    // of 1010, and with 25 a raised bid goes from 10 to 20 to 25. Once the amount has reached the
    // money, canRaise() is false.
    const struct {
        IslandBid bid; // base, step, the alliance's money, and whether it has bid
        int raised;
        std::int64_t amount;
        bool canBid;
        bool canRaise;
    } cases[] = {
        { { 1000, 10, 1000, false }, 0, 1000, false, false },
        { { 1000, 10, 1005, false }, 0, 1000, true, true },
        { { 1000, 10, 1005, false }, 1, 1005, true, false },
        { { 1000, 10, 5, false }, 1, 1000, false, false },
        { { 1000, 10, 2000, false }, 3, 1030, true, true },
        { { 1000, 10, 100, true }, 0, 10, true, true }, // the amount of a raised bid is only the difference
        { { 1000, 10, 25, true }, 2, 25, true, false },
        { { 1000, 10, 0, true }, 1, 0, false, false },
    };
    for (const auto& [first, raised, amount, canBid, canRaise] : cases) {
        IslandBid bid = first;
        for (int i = 0; i < raised; ++i)
            bid.raise();
        EXPECT_EQ(bid.getAmount(), amount);
        EXPECT_EQ(bid.canBid(), canBid) << amount;
        EXPECT_EQ(bid.canRaise(), canRaise) << amount;
    }
    // The bid starts at the difference of 10. The first lower() brings it to 0 and the other two
    // leave it there, and a bid of 0 can't be made.
    IslandBid bid(1000, 10, 2000, true);
    for (int i = 0; i < 3; ++i)
        bid.lower();
    EXPECT_EQ(bid.getAmount(), 0);
    EXPECT_FALSE(bid.canBid());
}

namespace {

constexpr int crownAtoll = 15101;

// The practice server has no bidding war, so the tests push its news.
class BiddingWarTest : public PlayerStage {
protected:
    BiddingWarTest()
    {
        logIn("admiral", practice::PlayerState::veteran);
        openScreen("AllianceWarScene");
        hear();
    }
    void hear()
    {
        hearNews();
        settle();
    }
    // A failed ASSERT_TRUE leaves only this helper, not the test that has called it.
    void push(const Block& news)
    {
        ASSERT_TRUE(game.server.push("admiral", AllianceWarPort::clientPort, news.buffer));
        hear();
    }
    void setStage(int stage, bool hasWonBet = true)
    {
        push(Block().b(2, stage).i(0, client::currentRectifiedTimeSeconds() + 600).b(hasWonBet, false));
    }
    // News of an island: the bids of a rival and, if it has bid, of the player's alliance, and the rival's fighters
    static Block island(int ownBid, int rivalBid, int fighters)
    {
        // The counts stand before the entries they announce, so each has to match what follows, or
        // the client would misread the rest. Without a bid of its own, the player's alliance is
        // left out and the count is 1. The 7 is the id by which the tests look up the island.
        Block news;
        news.b(3).s(1).i(crownAtoll, 7, 200).t("").b(ownBid ? 2 : 1);
        if (ownBid)
            news.i(Alliance::own()->getId()).t(Alliance::own()->getName()).i(ownBid);
        news.i(9000).t("Iron Keel").i(rivalBid).b(fighters ? 1 : 0);
        if (fighters)
            news.i(9000).t("Iron Keel").s(fighters);
        // The fighters get 100, 200, 300 and so on, and only number 2 is marked as beaten. The
        // client has to list him last, behind number 1 with his 100.
        for (int id = 1; id <= fighters; ++id)
            news.i(id).t("Sailor " + std::to_string(id)).i(100 * id).b(id != 2);
        return news;
    }
    static BiddingWar& war() { return BiddingWar::instance(); }
};

} // namespace

TEST_F(BiddingWarTest, OthersBidWhileThePlayerThinks)
{
    push(island(0, 1500, 0));
    EXPECT_THAT(texts(), IsSupersetOf({ "Crown Atoll", "Bids begin at 1000 material" }));
    tapOn("Bid"); // the button, not the tab
    EXPECT_TRUE(waitFor("Bids are taken only before the fleets enrol."));
    setStage(BiddingWar::Bidding);
    choose("Bid");
    EXPECT_THAT(texts(), IsSupersetOf({ "Iron Keel", "1500", "To beat: 1500", "Our first bid" }));
    // Arrives while the player is still choosing his first bid. The view has to turn into a raise,
    // and 1600 + 100 makes the 1700 that the question names after the tap.
    push(island(1600, 1700, 0));
    EXPECT_THAT(texts(), IsSupersetOf({ "Raise our bid", "1600 + 100", "To beat: 1700" }));
    constexpr Point bid { 320, 234 };
    tap(bid);
    settle();
    EXPECT_THAT(texts(), Contains("Bid 1700 material for this island?"));
}

TEST_F(BiddingWarTest, TheWarShowsItsFightersAndFights)
{
    push(island(1600, 1500, 3));
    // Kept to show that later news updates this island in place instead of replacing it.
    const AllianceWarIslandInfo* before = war().getOneIslandInfoWithId(7);
    EXPECT_EQ(before->getCurrentInitialBet(), 1600);
    // A reference to the live list, so it shows the change of fighter 3 below without another
    // lookup. It must not be read once the new war has emptied the list of alliances.
    const auto& fighters = before->getTheAllianceInBattleInfoArray().front()->getTheFightersInfoArray();
    ASSERT_EQ(fighters.size(), 3u);
    EXPECT_EQ(fighters[0]->getName(), "Sailor 3");
    EXPECT_EQ(fighters[2]->getName(), "Sailor 2") << "he is beaten";
    push(Block().b(11).i(7, 9000, 3).t("Old Sailor").b(0));
    EXPECT_EQ(fighters[0]->getName(), "Old Sailor");
    // This news names no alliance in battle, yet the one already known has to stay.
    push(island(1700, 1500, 0));
    EXPECT_EQ(war().getOneIslandInfoWithId(7), before);
    EXPECT_EQ(before->getTheAllianceInBattleInfoArray().size(), 1u);

    Block reports;
    // The 21 reports are one too many for a single page, hence "1 / 2". The winner alternates with
    // id % 2, so both sentences appear.
    reports.b(1).s(21);
    for (int id = 1; id <= 21; ++id)
        reports.i(id, client::currentRectifiedTimeSeconds()).b(id % 2).t("Ada").t("Home Fleet").t("Tom").t("Iron Keel");
    push(reports);
    choose("Reports");
    EXPECT_THAT(
        texts(), IsSupersetOf({ "1 / 2", "Ada (Home Fleet) has beaten Tom (Iron Keel).", "Tom (Iron Keel) has beaten Ada (Home Fleet)." }));
    // Going from the pause to the bidding starts a new war. The reports and fighters go, but the
    // island's object has to live on, since `before` is used once more.
    setStage(BiddingWar::Between);
    setStage(BiddingWar::Bidding);
    EXPECT_THAT(texts(), Contains("Nobody has fought yet.")) << "a new war";
    EXPECT_TRUE(before->getTheAllianceInBattleInfoArray().empty());
}

TEST_F(BiddingWarTest, WhoHasEnrolledKeepsHisFleet)
{
    choose("Fight");
    EXPECT_THAT(texts(), Contains(Global::translate("allianceWar_enrolmentOver")));
    setStage(BiddingWar::Enrolment);
    // The unknown ship must not keep the player from choosing a fleet and getting as far as the
    // question.
    push(Block().b(10, 1).s(9, 12).b(5)); // ships that the data doesn't have
    choose("Strongest");
    choose("Sign up");
    EXPECT_THAT(texts(), Contains("Enrol these ships? You can't change them until the next war."));
    choose("Cancel");
    war().setRegisteredFleet(war().getRegisteredFleet());
    push(Block().b(10, 1).s(10001, 12).b(5));
    EXPECT_THAT(texts(), IsSupersetOf({ "Enrolled", "Bulldog", "12" }));
    // The enrolled fleet belongs to this war alone. In the pause after it, both the object and the
    // screen have to be rid of it.
    push(Block().b(2, BiddingWar::War).i(0, 0).b(1, 1));
    push(Block().b(2, BiddingWar::Between).i(0, 0).b(0, 0));
    EXPECT_TRUE(war().getRegisteredFleet().empty());
    EXPECT_THAT(texts(), Not(Contains("Bulldog")));
}

TEST_F(BiddingWarTest, ChosenShipsStayWhenTheEnrolmentOpensAndAfterANewLogin)
{
    choose("Fight");
    choose("Strongest");
    ASSERT_THAT(texts(), Contains("Phoenix"));
    setStage(BiddingWar::Enrolment);
    EXPECT_THAT(texts(), Contains("Phoenix"));
    // Nothing has been signed up yet, so the client itself has to keep the choice through the
    // login.
    logInAnew();
    hear();
    EXPECT_THAT(texts(), Contains("Phoenix"));
}

TEST_F(BiddingWarTest, OnlyThoseWhoHaveFoughtShareTheReport)
{
    // Reads the texts before it closes the report, so the second call can't find the button of the
    // first.
    auto read = [this](bool isShared) {
        auto report = make<Email>();
        report->setType(Email::AllianceWarReport);
        report->setIsShared(isShared);
        open("ReadCrossServerFightReportBorder", report.get());
        std::vector<std::string> shown = texts();
        pressBack();
        return shown;
    };
    EXPECT_THAT(read(false), Contains("Share"));
    EXPECT_THAT(read(true), Not(Contains("Share")));
}
