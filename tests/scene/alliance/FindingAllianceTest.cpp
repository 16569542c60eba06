/*
 * Plays through finding, joining, founding and managing an alliance by taps on the client's
 * screens, and judges the outcome by the texts shown and by the client's state. The accounts share
 * one practice server, so a test can ask as Anna, log in as the admiral to answer, and return to
 * Anna to see the result. Alliance::own() and player() describe whoever is logged in at that
 * moment. Server answers and pushes take time, so a settle, hearNews or runUntil has to stand
 * between an action and a check that depends on its answer. Some tests skip the server and feed
 * the client hand-made records instead.
 */
#include "common/ClientPort.h"
#include "common/ServerPort.h"
#include "engine/base/Values.h"
#include "engine/touch/TextInput.h"
#include "game/alliance/Alliance.h"
#include "game/alliance/AllianceHandler.h"
#include "game/alliance/AlliancePort.h"
#include "game/alliance/MemberRequestInfo.h"
#include "game/chat/MessageHandler.h"
#include "game/chat/MessagePort.h"
#include "scene/alliance/AllianceInfoScene.h"
#include "scene/alliance/AllianceListScene.h"
#include "scene/alliance/RequestList.h"
#include "server/PlayerState.h"
#include "server/RealmState.h"
#include "server/alliance/AllianceActs.h"
#include "stage/Block.h"
#include "stage/PlayerStage.h"

#include <algorithm>
#include <iterator>

using namespace engine;
using testing::AllOf;
using testing::Contains;
using testing::HasSubstr;
using testing::IsSupersetOf;
using testing::Not;

namespace {

constexpr const char* fleet = "Home Fleet";

// Anna has no alliance. The admiral leads the only alliance that there is.
class FindingAllianceTest : public PlayerStage {
protected:
    FindingAllianceTest()
    {
        game.server.addAccount("admiral", "admiral", { "Admiral Practice" }, practice::PlayerState::veteran);
        game.server.addAccount("captain", "captain", { "Captain Young" }, practice::PlayerState::captain);
    }
    // DeclareWar is static and outlives the fixture. Resetting it here keeps one test's value from
    // the next, even when a failed ASSERT leaves the body early.
    ~FindingAllianceTest() override { AllianceInfoScene::DeclareWar = false; }

    using PlayerStage::open;
    // Without the using-declaration above, this overload would hide those of PlayerStage, among
    // them the one it calls.
    void open(int page = 0) { open("AllianceListScene", make<Integer>(page).get()); }
    void closeScreen()
    {
        tap({ 606, 928 });
        settle();
    }
    // The text goes to the one shared TextInput, not to the box itself, so the tap and the half
    // second after it must come before the typing.
    void write(Point box, const char* text)
    {
        tap(box);
        pass(0.5f);
        TextInput::instance().type(text);
    }
    // Ends with Anna logged in, whoever was before. The settle lets the admiral's request be
    // answered before his session gives way to hers.
    void beInvited()
    {
        logIn("admiral");
        make<AllianceHandler>()->setstates("Anna");
        settle();
        logIn("anna");
    }
    static constexpr Point searchBox { 200, 804 };
};

} // namespace

TEST_F(FindingAllianceTest, WhoAsksIsTakenInLater)
{
    open();
    write(searchBox, "gulls");
    choose("Search");
    EXPECT_THAT(texts(), AllOf(Contains("No alliance has such a name."), Not(Contains(fleet))));
    tap({ 457, 806 }); // lists all alliances again
    EXPECT_THAT(texts(), Contains(fleet));
    // Part of the name in lower case is enough: "home" finds "Home Fleet".
    write(searchBox, "home");
    choose("Search");
    choose("Details");
    EXPECT_THAT(texts(), IsSupersetOf({ "Led by Admiral Practice", "Level 20", "Rank 1" }));
    choose("Ask to join");
    EXPECT_THAT(texts(), Contains("Asked"));
    // Once she has asked, the same button leads to the withdrawal, after which the row offers
    // "Details" again.
    choose("Asked");
    choose("Withdraw");
    EXPECT_THAT(texts(), Contains("Details"));
    choose("Details");
    // Asking again must work after a withdrawal. This second request is the one that the admiral
    // accepts below.
    choose("Ask to join");
    closeScreen();

    logIn("admiral");
    make<AllianceHandler>()->acceptRequest("Anna");
    settle();
    logIn("anna");
    ASSERT_NE(Alliance::own(), nullptr);
    EXPECT_EQ(Alliance::own()->getName(), fleet);
}

TEST_F(FindingAllianceTest, WhoIsTakenInWhileTheChatAdvisesHimToJoinReadsNoMoreOfIt)
{
    const std::string advice = "You have no alliance yet";
    open("MessageScene");
    choose("Alliance");
    EXPECT_THAT(texts(), Contains(advice));
    // Anna is taken in on the server while her chat stays open, so the screen can learn of it only
    // from the news. The unqualified accept is found through the practice namespace of its
    // arguments.
    game.server.edit("anna", [](practice::PlayerState& anna) {
        practice::AllianceState& alliance = *anna.realm->part<practice::AlliancesState>().find(fleet);
        accept(*anna.realm, alliance, anna, "Admiral Practice", anna.clock);
    });
    hearNews();
    settle();
    ASSERT_NE(Alliance::own(), nullptr);
    EXPECT_THAT(texts(), Not(Contains(advice)));
}

TEST_F(FindingAllianceTest, ARequestWhoseAnswerIsLostCanBeWithdrawnOnTheOpenCard)
{
    open();
    choose("Details");
    // The card isn't opened again after this, so it has to find its way to "Withdraw" without the
    // answer.
    loseTheAnswer([this] { tapOn("Ask to join"); }, ServerPort::alliance);
    EXPECT_TRUE(waitFor("Withdraw"));
}

TEST_F(FindingAllianceTest, AScreenThatIsOnlyCreatedShowsAllAlliances)
{
    // Going round open means that no page number is handed over, and the list must manage without
    // one.
    director.getRunningScene()->addChild(AllianceListScene::create());
    settle();
    EXPECT_THAT(texts(), Contains(fleet));
}

TEST_F(FindingAllianceTest, AnInvitationIsRefusedOrAccepted)
{
    beInvited();
    open("AllianceScene"); // for a player without an alliance, this opens the list of invitations
    EXPECT_THAT(texts(), IsSupersetOf({ "Admiral Practice", fleet }));
    choose("Details");
    choose("Refuse");
    EXPECT_THAT(texts(), Contains(HasSubstr("No alliance has invited you yet.")));
    EXPECT_FALSE(player().getIsInvitedByAlliance());
    closeScreen();

    beInvited();
    // Counted before the list of invitations opens: the equal count at the end proves that joining
    // closed both the list and the card. A toast still on show would spoil the count, hence the
    // wait below.
    std::size_t before = director.getRunningScene()->getChildren().size();
    open("AllianceScene");
    choose("Details");
    choose("Join");
    hearNews();
    pass(3); // until the toast has gone
    ASSERT_NE(Alliance::own(), nullptr);
    EXPECT_EQ(director.getRunningScene()->getChildren().size(), before) << testing::PrintToString(texts());
}

TEST_F(FindingAllianceTest, ANewMemberReadsAtOnceWhatHeReadsAfterANewLogin)
{
    logIn("admiral");
    // Written before Anna is even invited, so she can't have received it as a member when it was
    // sent.
    make<MessageHandler>()->sendMessage(MessageKind::Alliance, "All well?");
    hearNews();
    beInvited();
    open("AllianceScene");
    choose("Details");
    choose("Join");
    // The size is checked first, which keeps front() from an empty list and also rejects a message
    // that arrives twice. The same conditions serve before and after the new login, so both ways
    // of loading the chat must agree.
    const auto reads = [] {
        const MessagePort::Messages& lines = MessagePort::getAllianceMessageArray();
        return lines.size() == 1 && lines.front()->content == "All well?" && player().getAllianceChatNum() == 0;
    };
    EXPECT_TRUE(runUntil(reads));
    logInAnew();
    EXPECT_TRUE(runUntil(reads));
}

TEST_F(FindingAllianceTest, AnAllianceIsFoundedUnderItsBanner)
{
    constexpr Point nameBox { 320, 304 }, fifthColor { 500, 159 };
    open(AllianceListScene::foundingPage);
    // With no name typed yet, this must bring a warning instead of an alliance.
    choose("New alliance");
    EXPECT_THAT(texts(), Contains("Enter a name for the alliance first."));
    choose("Confirm");
    tap({ 320, 570 });
    settle();
    // The covered box must not take the tap; the name expected at the end is "Paper Boats" alone.
    write(nameBox, "Nothing"); // the box lies below the screen with the banners
    drag({ 100, 159 }, { 600, 159 }); // scrolls back to the banner's first colours
    pass(1);
    tap(fifthColor);
    choose("Hoist it");
    // The colours' sids count up from 52201, so the fifth is 52205.
    EXPECT_EQ(Global::colorSid, 52205);
    write(nameBox, "Paper Boats");
    std::int64_t money = player().getMoney();
    choose("New alliance");
    // The new login loads the alliance and the money again, so the checks below see what the
    // server has kept.
    logInAnew();
    ASSERT_NE(Alliance::own(), nullptr);
    EXPECT_EQ(Alliance::own()->getName(), "Paper Boats");
    AllianceBanner chosen { Global::pictureSid, Global::colorSid, Global::modelSid };
    EXPECT_EQ(Alliance::own()->getBanner(), chosen);
    EXPECT_LT(player().getMoney(), money);
}

TEST_F(FindingAllianceTest, WhatCanBeDoneAboutAnAllianceDependsOnWhoLooks)
{
    // Only these labels are compared; other texts on the card are filtered out below. Since the
    // results are vectors, the order of the buttons counts, too.
    const std::vector<std::string> all { "Ask to join", "Withdraw", "Mark enemy", "Make peace", "Declare war", "Refuse" };
    struct Case {
        const char* account;
        int id; // the alliance's id; 0: the player's own alliance
        // Means two things: for a player without an alliance, that she has asked to join
        // ("Withdraw" replaces "Ask to join"); for a member, that the alliance is an enemy ("Make
        // peace" replaces "Mark enemy").
        bool isMarked;
        // Not enough by itself: the admiral gets "Declare war" only if the alliance is also marked
        // and no war is on.
        bool canDeclareWar;
        std::vector<std::string> actions;
        bool isAtWar = false; // whether the player's alliance is at war with this one
    };
    const Case cases[] = {
        { "anna", 999, false, false, { "Ask to join" } },
        { "anna", 999, true, false, { "Withdraw" } },
        { "captain", 999, true, true, {} },
        { "admiral", 0, false, false, {} },
        { "admiral", 999, false, true, { "Mark enemy" } },
        { "admiral", 999, true, false, { "Make peace" } },
        { "admiral", 999, true, true, { "Make peace", "Declare war" } },
        { "admiral", 999, true, true, { "Make peace" }, true },
        { "admiral", 999, false, true, { "Mark enemy" }, true },
    };
    for (const Case& one : cases) {
        SCOPED_TRACE(testing::PrintToString(one.actions) + one.account);
        logIn(one.account);
        AllianceInfoScene::DeclareWar = one.canDeclareWar;
        // The war record holds the name "Rivals" but not the id 999, so the name is what links it
        // to the card.
        if (one.isAtWar)
            Alliance::own()->readWars(&Block().s(1).t("Rivals").s(52101, 52201, 52001).b(AllianceInBattle::Fighting).i(60).buffer);
        Block reply;
        // The alliance's own id is fetched only if the case has 0. Anna's cases have 999, so her
        // null Alliance::own() is never dereferenced. The fields must stand in the order in which
        // the scene reads them.
        reply.i(one.id ? one.id : Alliance::own()->getId()).t("Rivals").b(3, 7).s(4).t("Rita").t("We sail.").s(52101, 52201, 52001);
        reply.b(Alliance::own() != nullptr, one.isMarked);
        open("AllianceInfoScene", &reply.buffer);
        std::vector<std::string> shown;
        std::ranges::copy_if(texts(), std::back_inserter(shown), [&](const std::string& text) { return std::ranges::count(all, text); });
        EXPECT_EQ(shown, one.actions);
        tap({ 586, 726 }); // closes the popup
        settle();
    }
}

TEST_F(FindingAllianceTest, AWarIsDeclaredOnlyByWhoCanPay)
{
    logIn("admiral");
    AllianceInfoScene::DeclareWar = true;
    Block reply;
    reply.i(999).t("Rivals").b(3, 7).s(4).t("Rita").t("We sail.").s(52101, 52201, 52001).b(true, true);
    open("AllianceInfoScene", &reply.buffer);
    choose("Declare war");
    std::string price = std::to_string(Player::allianceDeclareWarPrice);
    EXPECT_THAT(texts(), Contains(AllOf(HasSubstr(price), HasSubstr("Rivals"))));
    choose("Cancel");
    // One gem below the price, the closest amount that must not do.
    player().setGemNum(Player::allianceDeclareWarPrice - 1);
    choose("Declare war");
    // Contains compares whole texts, so this says that the card headed "Rivals" has closed.
    EXPECT_THAT(texts(), Not(Contains("Rivals")));
}

TEST_F(FindingAllianceTest, ABannerCostsWhatWasSaid)
{
    constexpr Point firstColor { 74, 159 }, secondColor { 182, 159 };
    logIn("admiral");
    // The sums below rest on exactly one free change: the first hoist uses it up, repeating the
    // same colour costs nothing, and the second colour costs one full price.
    ASSERT_EQ(Alliance::own()->getFreeCount(), 1);
    auto hoist = [this](Point color) {
        open("AllianceBannerScene");
        tap(color);
        choose("Hoist it");
        choose("Confirm");
        hearNews();
        settle();
    };
    std::int64_t gems = player().getGemNum();
    hoist(firstColor);
    EXPECT_EQ(player().getGemNum(), gems);
    EXPECT_EQ(Alliance::own()->getBanner().colorSid, 52201);
    hoist(firstColor); // the banner has this colour already
    EXPECT_EQ(player().getGemNum(), gems);
    // The screen is still open after the unchanged banner, so the buttons can be pressed again
    // without opening it.
    choose("Hoist it");
    choose("Confirm");
    EXPECT_EQ(player().getGemNum(), gems);
    hoist(secondColor);
    EXPECT_EQ(player().getGemNum(), gems - Player::changeAllianceBannerPrice);
    logInAnew();
    EXPECT_EQ(Alliance::own()->getBanner().colorSid, 52202);
}

TEST_F(FindingAllianceTest, ABannersEmblemsStayScrolledWhileItsColorIsChosen)
{
    constexpr Point firstEmblem { 74, 440 }, lastEmblem { 566, 440 }, color { 74, 159 };
    logIn("admiral");
    open("AllianceBannerScene");
    tap(firstEmblem);
    drag(lastEmblem, firstEmblem);
    settle();
    tap(color);
    // The same spot shows the last emblem only while the row is still scrolled. Had the colour's
    // tap reset the row, another emblem would be hoisted.
    tap(lastEmblem);
    choose("Hoist it");
    choose("Confirm");
    hearNews();
    EXPECT_EQ(Alliance::own()->getBanner().pictureSid, Player::allianceBannerPicture.rbegin()->first);
}

TEST_F(FindingAllianceTest, AFreeBannerIsNotPaidForWhenAnotherOfficerWasQuicker)
{
    logIn("admiral");
    open("AllianceBannerScene");
    tap({ 74, 159 }); // chooses another colour
    choose("Hoist it");
    // The other officer's banner arrives between the question and its answer. Confirming must then
    // bring a new question that names the price, and leave his colour, 52203, in place.
    ASSERT_TRUE(game.server.push("admiral", ClientPort::news, Block().b(78).s(52103, 52203, 52003).buffer));
    hearNews();
    choose("Confirm");
    EXPECT_THAT(texts(), Contains(HasSubstr(std::to_string(Player::changeAllianceBannerPrice) + " gems")));
    EXPECT_EQ(Alliance::own()->getBanner().colorSid, 52203);
}

TEST_F(FindingAllianceTest, ARequestThatAnotherOfficerAnswersMovesNone)
{
    logIn("admiral");
    Alliance& alliance = *Alliance::own();
    alliance.clearRequests();
    // These requests exist only in the client, so the test itself calls removeRequest and
    // clearRequests where news would otherwise do it.
    for (int id : { 1, 2, 3 }) {
        Block record;
        record.i(id).t("Sailor " + std::to_string(id)).b(7).i(1000);
        auto request = make<MemberRequestInfo>();
        request->bytesRead(&record.buffer);
        alliance.addRequest(request);
    }
    director.getRunningScene()->addChild(RequestList::create({ 640, 800 }));
    settle();
    alliance.removeRequest("Sailor 1");
    pass(1);
    EXPECT_THAT(texts(), IsSupersetOf({ "Sailor 1", "No longer asks", "Sailor 2" })); // each row still stands in its place
    // What the player refuses himself disappears from the list, while the row of Sailor 1, whom
    // another officer answered, stays as a notice.
    choose("Refuse all");
    alliance.clearRequests();
    pass(1);
    EXPECT_THAT(texts(), AllOf(Contains("Sailor 1"), Not(Contains("Sailor 2")), Not(Contains("Sailor 3"))));
}
