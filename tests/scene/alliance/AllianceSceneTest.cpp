/*
 * Plays the alliance screens as a player would against a practice server that the tests can also
 * change from inside. The fixture logs a leader in, and each test taps, types and reads the texts
 * on screen. News reaches the game in two ways that the tests keep apart: a Block sent by push
 * changes what the game knows, while game.server.edit changes what the server holds. logInAnew
 * then makes the game take its state from the server again, so a value checked after it is one
 * that the server has kept. Counts of the running scene's children show whether screens have
 * closed.
 */
#include "scene/alliance/AllianceScene.h"
#include "client/ClientHelpers.h"
#include "common/ClientPort.h"
#include "common/ServerPort.h"
#include "engine/touch/TextInput.h"
#include "game/alliance/AllianceHandler.h"
#include "game/alliance/AllianceMembership.h"
#include "game/alliance/AlliancePort.h"
#include "game/chat/MessagePort.h"
#include "game/core/DataAccessAtReturnHandle.h"
#include "game/core/Tell.h"
#include "game/mail/EmailPort.h"
#include "kit/str_kit.h"
#include "sample/role/Player.h"
#include "scene/alliance/AllianceMemberSettingScene.h"
#include "scene/alliance/AllianceSettingScene.h"
#include "scene/alliance/DismissForm.h"
#include "scene/alliancebattle/AllianceChallengeScene.h"
#include "scene/alliancebattle/AllianceEnemyScene.h"
#include "scene/social/GiveGiftScene.h"
#include "scene/social/PlayerMessageInfoScene.h"
#include "server/PlayerState.h"
#include "server/RealmState.h"
#include "server/mail/MailboxState.h"
#include "stage/AskAndLeave.h"
#include "stage/Block.h"
#include "stage/LeaveAlliance.h"
#include "stage/PlayerStage.h"

#include <functional>

using namespace engine;
using testing::AllOf;
using testing::Contains;
using testing::IsSupersetOf;
using testing::Not;

namespace {

constexpr const char* leader = "Admiral Practice";
constexpr const char* deputy = "Captain Young";

// Has the form that addAccount takes, a function that makes a state from the time, like veteran
// and captain. Only the past differs from a settled player.
practice::PlayerState skipper(int now)
{
    practice::PlayerState player = practice::PlayerState::settled(now);
    player.past = practice::Past::Skipper;
    return player;
}

// The player leads an alliance of three.
class AllianceSceneTest : public PlayerStage {
protected:
    // These three accounts are the members that "3/40" counts later. Only the admiral plays; the
    // others are changed through the server or by the admiral's own orders. The login comes last,
    // when all the accounts exist.
    AllianceSceneTest()
    {
        game.server.addAccount("admiral", "admiral", { leader }, practice::PlayerState::veteran);
        game.server.addAccount("captain", "captain", { deputy }, practice::PlayerState::captain);
        game.server.addAccount("skipper", "skipper", { "Skipper Wren" }, skipper);
        logIn("admiral");
    }
    using PlayerStage::open;
    // The using declaration above keeps the inherited open, which takes a screen's name, visible
    // beside this one. Without it this overload would hide it, and the call here wouldn't compile.
    void open() { open("AllianceScene"); }
    void openMembers()
    {
        // The tab is hit by its place on the screen, so whoever moves it has to change this point
        // too.
        constexpr Point tab { 320, 866 };
        tap(tab);
        settle();
    }
    // Brings a push to the game as if the server had something to tell.
    void hear(Block& news)
    {
        // A failed ASSERT leaves only this function: the test is marked as failed, but the caller
        // goes on with its next line.
        ASSERT_TRUE(game.server.push("admiral", AlliancePort::clientPort, news.buffer));
        hearNews();
        settle();
    }
    // Reads the game's own list, so it needs a login with an alliance and a member of exactly this
    // name.
    static int idOf(const char* name) { return Alliance::own()->getMember(name)->getMemberId(); }
};

} // namespace

TEST_F(AllianceSceneTest, ACardBringsAMembersRowUpToDate)
{
    open();
    openMembers();
    // Contains compares whole texts, so a longer number that merely has 26 in it doesn't count.
    EXPECT_THAT(texts(), Not(Contains("26")));
    // The new level is set on the server's side. The card opened next has to fetch it, and the row
    // behind the card has to take it over from there.
    game.server.edit("captain", [](practice::PlayerState& captain) { captain.level = 26; });
    tapOn(deputy);
    ASSERT_TRUE(waitFor("Lv.26"));
    EXPECT_TRUE(waitFor("26"));
}

// The server tells of a member's new strength only to the others.
TEST_F(AllianceSceneTest, ThePlayersOwnRowKeepsUpWithHim)
{
    // No alliance screen is open until the time has passed, so the total has to follow the player
    // by itself. It must grow by exactly what his own score gained, 40,000, with nobody counted
    // twice.
    const int before = Alliance::own()->getPower();
    player().setFightScore(player().getFightScore() + 40'000);
    player().setLevel(71);
    pass(2);
    open("AllianceScene");
    openMembers();
    EXPECT_THAT(texts(), AllOf(Contains("71"), Contains(str_kit::getNumString(player().getFightScore()))));
    EXPECT_EQ(Alliance::own()->getPower(), before + 40'000);
}

TEST_F(AllianceSceneTest, EachPageTellsWhatItKnows)
{
    open();
    EXPECT_THAT(texts(), IsSupersetOf({ "Home Fleet", leader, "3/40" }));
    // The second push gives the old name back. The server has renamed nothing, so the game agrees
    // with it again before the list of alliances is read below.
    for (const char* name : { "Terns", "Home Fleet" }) {
        ASSERT_TRUE(game.server.push("admiral", ClientPort::news, Block().b(58).t(name).buffer));
        hearNews();
        EXPECT_THAT(texts(), Contains(name)) << "as a leader has renamed it";
    }
    openMembers();
    EXPECT_THAT(texts(), IsSupersetOf({ "Members 3/40", deputy, "Disband" }));
    choose("Requests");
    EXPECT_THAT(texts(), Contains("Nobody asks to join right now."));
    choose("Invite");
    EXPECT_THAT(texts(), Contains("Anna"));
    choose("News");
    EXPECT_THAT(texts(), Contains(std::string(deputy) + " is aboard now. " + leader + " has accepted the request."));
    choose("Alliances");
    EXPECT_THAT(texts(), IsSupersetOf({ "Home Fleet", "1 / 1" }));
}

TEST_F(AllianceSceneTest, TheLogTellsWhatHappensWhileItIsOpen)
{
    open();
    choose("News");
    // The order goes to the server while the log lies open, so its line has to appear without
    // leaving the page.
    make<AllianceHandler>()->setMilitaryRank("Skipper Wren", MemberInfo::Deputy);
    hearNews();
    EXPECT_TRUE(waitFor("Skipper Wren was appointed by " + std::string(leader) + ". New office: Deputy."));
    // The log is left before the removal, so the second line is found on coming back, unlike the
    // first.
    openMembers();
    make<AllianceHandler>()->removeMember("Skipper Wren");
    hearNews();
    choose("News");
    EXPECT_TRUE(waitFor("Skipper Wren was sent ashore by " + std::string(leader) + "."));
}

TEST_F(AllianceSceneTest, TheRankStandsAfterANewLogin)
{
    open();
    hearNews();
    logInAnew();
    hearNews();
    // The test doesn't open the overview a second time, so the rank has to be there after the
    // login without it.
    EXPECT_EQ(Alliance::own()->getRank(), 1);
}

TEST_F(AllianceSceneTest, TheRankFollowsThePower)
{
    open();
    hearNews();
    constexpr int before = 5, level = 26, growth = 60'000;
    // A wrong rank is planted, so that a 1 afterwards can only come from a fresh answer. The
    // deputy's growth of 60,000 gives the game a reason to ask when the overview opens again.
    Alliance::own()->setRank(before);
    Alliance::own()->setStrength(deputy, level, Alliance::own()->getMember(deputy)->getPower() + growth);
    open();
    hearNews();
    EXPECT_EQ(Alliance::own()->getRank(), 1);
    // The same trick once more, but now the screen is already open: losing the deputy's power has
    // to start the question without any call of open.
    Alliance::own()->setRank(before);
    Alliance::own()->removeMember(deputy);
    hearNews();
    EXPECT_EQ(Alliance::own()->getRank(), 1) << "while the overview is open";
}

TEST_F(AllianceSceneTest, APageThatWasRefusedIsAskedForAgain)
{
    open();
    choose("News");
    // Answers still on their way are taken in first, so that the single refusal below meets the
    // request of the page opened next.
    hearNews();
    game.server.misbehave(practice::Fault::Refuse, 1, ServerPort::alliance);
    choose("Alliances");
    choose("Confirm");
    EXPECT_THAT(texts(), Not(Contains("Home Fleet")));
    // Going to another page and back has to send the request again. A page that took the refusal
    // for an answer would stay empty here, though the one fault is used up.
    choose("Log");
    choose("Alliances");
    EXPECT_THAT(texts(), Contains("Home Fleet"));

    openMembers();
    // The page of invitations is put through the same steps: refused once, empty, left, and filled
    // on the second visit.
    game.server.misbehave(practice::Fault::Refuse, 1, ServerPort::alliance);
    choose("Invite");
    choose("Confirm");
    EXPECT_THAT(texts(), Not(Contains("Anna")));
    choose("News");
    openMembers();
    EXPECT_THAT(texts(), Contains("Anna"));
}

TEST_F(AllianceSceneTest, WhoComesBackToTheLogFindsTheNewest)
{
    constexpr const char* news = "Skipper Wren has left the alliance.";
    open();
    choose("News");
    // Writes the event straight into the server's alliance, which is reached through the realm
    // because it belongs to no single player. The open log doesn't learn of it, as the next check
    // shows; only opening the page again does.
    game.server.edit("admiral", [](practice::PlayerState& admiral) {
        practice::AllianceState& alliance = *admiral.realm->part<practice::AlliancesState>().of(admiral.id);
        alliance.note({ .type = practice::AllianceEventState::Left, .at = client::currentTimeSeconds(), .player = "Skipper Wren" });
    });
    EXPECT_THAT(texts(), Not(Contains(news)));
    openMembers();
    choose("News");
    EXPECT_THAT(texts(), Contains(news));
}

TEST_F(AllianceSceneTest, WhatHappensMeanwhileNeitherHoldsThePlayerUpNorFails)
{
    constexpr int stage = 12001;
    open();
    choose("News");
    AllianceChallengeScene::create(stage)->slideIn();
    settle();
    Alliance::own()->getChallenge(stage)->setProgress(1); // another member has fought at this stage
    // Remembers how many waits the game has begun so far. Refreshing in the background mustn't add
    // one, since a wait would hold the player up.
    const int waits = countEvents(DataAccessAtReturnHandle::eventStarted);
    // Pairs each port with the events that make the open screens ask there: the log and the
    // alliance behind it use the first, the challenge screen the second.
    const struct {
        int port;
        std::vector<int> news;
    } refusals[] = { { ServerPort::alliance, { Alliance::eventTexts, Alliance::eventLevel, Alliance::eventWars } },
        { ServerPort::stage, { Alliance::eventChallenges } } };
    for (const auto& [port, news] : refusals) {
        game.server.misbehave(practice::Fault::Refuse, 1, port);
        for (int code : news)
            fire(code);
        hearNews();
        // Proves that a request was really sent and refused. Without this, screens that ignored
        // the events would pass the two checks below.
        EXPECT_EQ(game.server.countFaultsLeft(), 0u);
        EXPECT_EQ(countEvents(DataAccessAtReturnHandle::eventStarted), waits);
        EXPECT_THAT(texts(), Not(Contains("Confirm")));
    }
}

TEST_F(AllianceSceneTest, WhatIsAskedForOpensNothingOnceTheScreenIsLeft)
{
    const std::function<void()> questions[] = {
        [] { PlayerMessageInfoScene::ask(deputy); },
        [] { make<AllianceHandler>()->getAllianceInfo("Home Fleet"); },
        [] { openScreen("AllianceBoxScene"); },
        [] { openScreen("AllianceWarTechnologyScene"); },
        [] { GiveGiftScene::ask(deputy); },
        [] { openScreen("WorldBossTip"); },
    };
    for (const auto& ask : questions) {
        // Counted before the alliance screen opens, so the number at the end has to show both that
        // this screen has gone and that the late answer has added nothing.
        const std::size_t before = director.getRunningScene()->getChildren().size();
        open();
        askAndLeave(game.server, ask);
        settle();
        // ask refers into the array, so the difference of the addresses is the index of the
        // question, which tells the failing case apart in the output.
        EXPECT_EQ(director.getRunningScene()->getChildren().size(), before) << &ask - questions;
    }
}

// A double press of the back key doesn't close this screen.
TEST_F(AllianceSceneTest, TapsGoOnOpeningThingsAfterADoublePress)
{
    open();
    openMembers();
    director.getKeyDispatcher().back();
    director.getKeyDispatcher().back();
    tapOn(deputy);
    // This is the captain's level as the account was made, so it appears only if the tap got
    // through and his card opened.
    EXPECT_TRUE(waitFor("Lv.25"));
}

TEST_F(AllianceSceneTest, AllOfItClosesWhenThePlayerIsRemoved)
{
    // Each function opens something more above the alliance screen; the empty one tries that
    // screen alone. Since idOf is called inside them, the member is looked up anew in each turn,
    // after the login that ended the turn before.
    const std::function<void()> screens[] = {
        [] {},
        [this] { openMembers(); },
        [this] {
            openMembers();
            choose("Donations");
            choose("In all ▾");
        },
        [] { AllianceSettingScene::create()->show(); },
        [] { DismissForm::create()->show(100, DismissForm::Motion::Zoom); },
        [] { AllianceMemberSettingScene::create(idOf(deputy))->show(); },
        [] { openScreen("AllianceRedEnvelopesScene"); },
        [] { openScreen("AllianceBannerScene"); },
        [] { openScreen("AllianceChallenge"); },
        [this] {
            AllianceChallengeScene::create(12001)->slideIn();
            settle();
            tapOn("Fight");
        },
        [] { openScreen("AllianceEnemyInfoScene"); },
        [this] {
            open("AllianceEnemyInfoScene");
            choose("Wars");
            choose("Reports");
            choose("Results");
        },
        [this] {
            AllianceEnemyScene::create()->show();
            settle();
            choose("Enemies");
        },
        [this] {
            open("AllianceChallenge");
            choose("Who fought");
            choose("Details");
        },
        [] { make<AllianceHandler>()->getAllianceInfo("Home Fleet"); },
        [this] {
            AllianceMemberSettingScene::create(idOf(deputy))->show();
            settle();
            tapOn("Remove");
        },
    };
    for (const auto& openMore : screens) {
        std::size_t before = director.getRunningScene()->getChildren().size();
        open();
        openMore();
        settle();
        hearNews(); // otherwise a late answer could tell of the alliance again
        // A 1 followed by a name tells that this member has been removed. With the player's own
        // name it takes the whole alliance away from the game.
        Block removal;
        removal.b(1).t(leader);
        hear(removal);
        pass(3); // until the toast has gone
        EXPECT_EQ(Alliance::own(), nullptr);
        EXPECT_EQ(director.getRunningScene()->getChildren().size(), before) << testing::PrintToString(texts());
        logInAnew(); // only the game was told of the removal: the server still has the player in the alliance
        // The next turn needs an alliance again, so the test stops here rather than go on without
        // one.
        ASSERT_NE(Alliance::own(), nullptr);
    }
}

TEST_F(AllianceSceneTest, ItClosesAfterALoginWithoutAlliance)
{
    std::size_t before = director.getRunningScene()->getChildren().size();
    open();
    openMembers();
    AllianceSettingScene::create()->show();
    openScreen("AllianceChallenge");
    AllianceChallengeScene::create(12001)->slideIn();
    open("AllianceEnemyInfoScene");
    choose("Reports");
    hearNews();
    // A number other than zero is set, so that the zero checked at the end shows a real reset.
    player().setAllianceChatNum(2);
    int heard = countEvents(MessagePort::eventLatest);
    // No push tells of the leaving. The server's state changes and the connection drops, so the
    // game has to find out from the login that follows.
    logInAnew([this] {
        game.server.edit("admiral", leaveAlliance);
        game.server.dropConnections();
    });
    settle();
    // The events are compared with the count from before the login, so older ones can't end the
    // waiting.
    EXPECT_TRUE(runUntil([&] { return countEvents(MessagePort::eventLatest) > heard; }));
    EXPECT_EQ(player().getAllianceChatNum(), 0);
    EXPECT_EQ(director.getRunningScene()->getChildren().size(), before) << testing::PrintToString(texts());
}

TEST_F(AllianceSceneTest, WhatIsWrittenForOneAllianceGoesToNoOther)
{
    constexpr Point letter { 300, 500 };
    std::size_t before = director.getRunningScene()->getChildren().size();
    open("WriteAllianceEmailBorder");
    tap(letter);
    pass(0.5f);
    TextInput::instance().type("We attack the Terns at dawn");
    AllianceSettingScene::create()->show();
    DismissForm::create()->show(100, DismissForm::Motion::Zoom);
    settle();
    logInAnew();
    settle();
    // The three are the letter, the settings and the form for disbanding. They belong to an
    // alliance that is still the player's own.
    EXPECT_EQ(director.getRunningScene()->getChildren().size(), before + 3) << "they outlast a new login";
    logInAnew([this] {
        // With the connection dropped first, the move to the Terns reaches the game by the new
        // login. The player has an alliance before and after, so a mere check for having none
        // wouldn't close the three screens.
        game.server.dropConnections();
        game.server.edit("admiral", [](practice::PlayerState& state) { leaveForOwnAlliance(state, "Terns"); });
    });
    settle();
    EXPECT_TRUE(Alliance::isOwn("Terns"));
    EXPECT_EQ(director.getRunningScene()->getChildren().size(), before) << testing::PrintToString(texts());
    openScreen("WriteAllianceEmailBorder");
    EXPECT_FALSE(isShown("We attack the Terns at dawn")) << "nor does the next letter to all begin with it";
}

TEST_F(AllianceSceneTest, WhoLosesHisOfficeTakesNobodyIn)
{
    open();
    openMembers();
    choose("Requests");
    Block office;
    // A 7 with a name and a rank tells of a new office. The page of the requests is open at this
    // moment, so the screen has to leave it as well as drop its tab.
    office.b(7).t(leader).b(MemberInfo::Ordinary);
    hear(office);
    EXPECT_THAT(texts(), AllOf(Contains("Leave"), Not(Contains("Requests")), Not(Contains("Invite")), Not(Contains("Disband"))));
}

TEST_F(AllianceSceneTest, AnOfficeIsGivenAndSeen)
{
    open();
    openMembers();
    AllianceMemberSettingScene::create(idOf("Skipper Wren"))->show();
    settle();
    Block other;
    // The news names the deputy while the skipper's card is open, so the card has to stay. When
    // the skipper's own office changes further down, the same card has to close.
    other.b(7).t(deputy).b(MemberInfo::Ordinary);
    hear(other);
    EXPECT_THAT(texts(), Contains("Member of your alliance")) << "it is about somebody else";
    tap({ 320, 482 }); // the button that makes the member a deputy
    settle();
    tapOn("Confirm");
    EXPECT_TRUE(waitFor("Skipper Wren has a new office: Deputy."));
    settle();
    EXPECT_THAT(texts(), Not(Contains("Member of your alliance")));
    logInAnew();
    EXPECT_EQ(Alliance::own()->getMember("Skipper Wren")->getMilitaryRank(), MemberInfo::Deputy);
}

TEST_F(AllianceSceneTest, AGreyButtonSaysWhy)
{
    constexpr Point deputyButton { 320, 482 }, leaveButton { 500, 352 };
    AllianceMemberSettingScene::create(idOf(leader))->show();
    settle();
    tap(leaveButton);
    EXPECT_TRUE(waitFor("Hand over the command before you leave."));
    Block office;
    // Only the game's view of the leader changes. As a deputy he can still open the card, but the
    // button has to name the missing right instead of sending the order.
    office.b(7).t(leader).b(MemberInfo::Deputy);
    hear(office);
    AllianceMemberSettingScene::create(idOf("Skipper Wren"))->show();
    settle();
    tap(deputyButton);
    EXPECT_TRUE(waitFor("Only the leader can do that."));
}

TEST_F(AllianceSceneTest, ATextThatThePlayerLeavesAloneFollowsOtherOfficers)
{
    AllianceSettingScene::create()->show();
    settle();
    constexpr Point noticeBox { 320, 340 };
    tap(noticeBox);
    pass(0.5f);
    // Only the notice is touched; the other text of the form stays as it was.
    TextInput::instance().type("Now! ");
    Block texts;
    // A 3 brings both texts of the alliance, first the info and then the notice, as if another
    // officer had saved them while the form was open.
    texts.b(3).t("Songs for all").t("Bring two cups.");
    hear(texts);
    choose("Save");
    hearNews();
    logInAnew();
    // The push went to the game alone, so the server can know this text only from the Save. A form
    // that sent the info it had opened with would fail here.
    EXPECT_EQ(Alliance::own()->getInfo(), "Songs for all");
    // HasSubstr leaves room for whatever stood in the box before the typing.
    EXPECT_THAT(Alliance::own()->getNotice(), testing::HasSubstr("Now! "));
}

TEST_F(AllianceSceneTest, ALetterToAllIsAmongTheSentOnes)
{
    open("WriteAllianceEmailBorder");
    constexpr Point subject { 380, 648 };
    tap(subject);
    pass(0.5f);
    TextInput::instance().type("Tonight");
    choose("Send");
    hearNews();
    // front() below needs an element, so an empty list has to end the test here.
    ASSERT_EQ(EmailPort::sendEmailArray.size(), 1u);
    EXPECT_EQ(EmailPort::sendEmailArray.front()->getReceiver(), "all members");
    // Here edit serves to read: the letter has to lie last in the captain's own mailbox on the
    // server.
    game.server.edit("captain", [](practice::PlayerState& captain) { EXPECT_EQ(mailsOf(captain).back().title, "Tonight"); });
}

TEST_F(AllianceSceneTest, JoinRulesAreSaved)
{
    open();
    openMembers();
    choose("Requests");
    choose("Whoever is strong enough");
    choose("Save");
    hearNews();
    logInAnew();
    // The one choice switches on joining without a request and both demands; the other values keep
    // their defaults.
    JoinRules expected { .isAutomatic = true, .needsLevel = true, .needsPower = true };
    EXPECT_EQ(Alliance::own()->getJoinRules(), expected);
}

TEST_F(AllianceSceneTest, ChosenJoinRulesOutlastANewLoginButGoToNoOtherAlliance)
{
    constexpr Point levelBox { 235, 623 };
    open();
    openMembers();
    choose("Requests");
    choose("Whoever is strong enough");
    tap(levelBox);
    settle();
    TextInput::instance().type("12");
    logInAnew();
    settle();
    // The rules known to the game change beneath the open form. Save has to send what the player
    // chose, so level 12 has to win over this 5.
    Alliance::own()->setJoinRules({ .level = 5 }); // another officer has saved new rules
    choose("Save");
    JoinRules chosen { .isAutomatic = true, .level = 12, .needsLevel = true, .needsPower = true };
    EXPECT_EQ(Alliance::own()->getJoinRules(), chosen);

    logInAnew([this] {
        game.server.dropConnections();
        game.server.edit("admiral", [](practice::PlayerState& state) { leaveForOwnAlliance(state, "Terns"); });
    });
    settle();
    choose("Save");
    EXPECT_TRUE(Alliance::isOwn("Terns"));
    // The form is still open for Save, but its choice was made for the Home Fleet. Had it been
    // kept, the Terns would now have level 12 and both demands.
    EXPECT_EQ(Alliance::own()->getJoinRules(), JoinRules());
}
