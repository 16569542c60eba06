/*
 * Plays arena fights through the client's screens and handlers against a practice server, then
 * compares what the client knows with what that server has been given. The fixture edits the
 * server's state first and logs in afterwards, so that the client starts from the edited ranking
 * and ships. Answers come with a delay, so the tests poll with runUntil or waitFor before they
 * read a value that depends on one. Fights go from ArenaHandler to the replay and on to the rank,
 * the waiting time and the reports in the mailbox. The clock is shared state: a test that moves it
 * to the next day has it moved back at the end.
 */
#include "game/arena/Arena.h"
#include "client/ClientHelpers.h"
#include "common/ClientPort.h"
#include "common/MailType.h"
#include "common/ServerPort.h"
#include "game/arena/ArenaHandler.h"
#include "game/core/Openable.h"
#include "game/core/Tell.h"
#include "game/mail/EmailHandler.h"
#include "game/mail/EmailPort.h"
#include "sample/island/Fleet.h"
#include "server/LocalTime.h"
#include "server/PlayerState.h"
#include "server/RealmState.h"
#include "server/arena/ArenaState.h"
#include "server/chat/ChatState.h"
#include "server/mail/MailboxState.h"
#include "stage/AskAndLeave.h"
#include "stage/Belongings.h"
#include "stage/CutLine.h"
#include "stage/FightStage.h"
#include "stage/PlayerStage.h"

using engine::make;
using engine::Ref;
using testing::Contains;
using testing::HasSubstr;
using testing::IsSupersetOf;
using testing::Not;

namespace {

constexpr int shipSid = 10003;

// In these tests, Anna comes to an arena with Bob, Cleo and Dan, who have a few ships each.
class ArenaTest : public FightStage<PlayerStage> {
protected:
    ArenaTest()
    {
        int rank = 0;
        for (const char* name : { "Bob", "Cleo", "Dan" }) {
            game.server.addAccount(name, name, { name });
            // The capture is evaluated as the lambda is made, so rank goes 1, 2, 3 and the fleets
            // get 3 ships for Bob, 2 for Cleo and 1 for Dan. Each id is pushed to the back, so the
            // order of the names is also the order of the ranking, with Bob as champion.
            game.server.edit(name, [count = 4 - ++rank](practice::PlayerState& state) {
                state.level = 20;
                state.ships = { { shipSid, 1000 } };
                state.part<practice::ArenaState>().fleets = { { shipSid, count, 0 } };
                state.realm->part<practice::ArenaRankingState>().places.push_back(state.id);
            });
        }
        // Anna has ships but neither a saved fleet nor a place. She enters as number 4, behind the
        // three others, once she has saved a fleet.
        game.server.edit("anna", [](practice::PlayerState& state) {
            state.level = 20;
            state.ships = { { shipSid, 1000 } };
        });
        logInAnew();
    }
    // The clock is moved by a free function and not held by the fixture, so the shift has to be
    // taken back here or the next test would start a day late. Without skipDay this moves it by 0.
    ~ArenaTest() override { client::advanceClock(-m_ahead); }
    void skipDay()
    {
        // The clock takes milliseconds: one hour before midnight, 3600 seconds become 3600000. The
        // new login then fetches the state of the new day.
        m_ahead = practice::secondsToMidnight(client::currentTimeSeconds()) * 1000LL;
        client::advanceClock(m_ahead);
        logInAnew();
    }
    void openArena() { open("ChallengeScene"); }
    void saveFormation()
    {
        tapOn("Strongest");
        tapOn("Save");
        // Waits for the first fleet to arrive, so this is for a player who has none yet. With a
        // fleet already saved, the condition would hold at once and prove nothing.
        EXPECT_TRUE(runUntil([] { return !player().getChallengeFleetArray().empty(); }));
        settle();
    }
    void beat(const std::string& name)
    {
        make<ArenaHandler>()->attackPlayer(name);
        watch();
    }
    // Checks Anna's rank and fights, and who is the champion, now and after a new login.
    void checkState(int rank, int fights)
    {
        // Compares the end of the waiting time, since the rest of it depends on how long the login takes.
        auto waitEnd = [] {
            // With 290 seconds to wait at time 1000 the end is 1290, and after a login of 3
            // seconds, 287 at time 1003 gives 1290 again. No waiting time is told as 0, since the
            // current time would differ from call to call.
            int wait = player().getChallengeTime();
            return wait > 0 ? client::currentTimeSeconds() + wait : 0;
        };
        Belongings before = belongingsOf(player());
        const int end = waitEnd();
        // The first pass looks at what the client has worked out by itself after a fight, the
        // second at what the server tells after a login. Both have to agree.
        for (bool isNew : { false, true }) {
            if (isNew)
                logInAnew();
            // Asks just when the arena's data are missing, so that a rank the client already holds
            // is checked as it is and not covered up by a fresh answer.
            if (!Arena::instance().isKnown())
                make<ArenaHandler>()->getPlayerChallengeInfo();
            ASSERT_TRUE(runUntil([] { return Arena::instance().isKnown(); }));
            EXPECT_EQ(Arena::instance().getRank(), rank);
            EXPECT_EQ(player().getPlayerChallengeCount(), fights);
            // Holds for the fights played here: Bob starts on top and stays there unless Anna has
            // taken the first place.
            EXPECT_EQ(player().getChallenge_noname(), rank == 1 ? "Anna" : "Bob");
        }
        EXPECT_NEAR(waitEnd(), end, 5);
        EXPECT_EQ(differences(before, belongingsOf(player())), "");
    }

private:
    // In milliseconds. skipDay sets this and doesn't add to it, so a test may skip one day at most
    // if the destructor is to restore the clock.
    long long m_ahead = 0;
};

} // namespace

// Follows Anna from rank 4 up to 1, down to 2 through Bob's attack, and over midnight to the award
// for that rank. The steps build on each other: the reports count the fights before, and the award
// needs the rank of the day that has ended.
TEST_F(ArenaTest, APlayerClimbsIsAttackedAndClaimsHisAward)
{
    openArena();
    choose("Opponents");
    EXPECT_THAT(texts(), Contains(HasSubstr("Save a fleet first")));
    choose("Confirm");
    saveFormation();
    EXPECT_EQ(Arena::instance().getRank(), 4);
    choose("Opponents");
    EXPECT_THAT(texts(), IsSupersetOf({ "Dan", "Level 20" }));

    int fights = 0;
    // From the bottom up, so that each victory moves Anna by one place: 4 - fights gives 3, 2 and
    // 1.
    for (const char* name : { "Dan", "Cleo", "Bob" }) {
        make<ArenaHandler>()->attackPlayer(name);
        skipFight();
        pass(1);
        tapOn("Continue");
        ++fights;
        EXPECT_TRUE(waitFor(Global::translate("challenge_scene_new_place", 4 - fights)));
        settle(2);
        EXPECT_THAT(texts(), Contains(HasSubstr("Next fight in")));
        checkState(4 - fights, fights);
        // A waiting time follows each fight, and it has to be gone before the next attack. After
        // the third one it stays, as Anna doesn't attack again.
        if (fights < 3) {
            make<ArenaHandler>()->accelerated();
            EXPECT_TRUE(runUntil([] { return player().getChallengeTime() == 0; }));
        }
    }

    // Raises Bob's fleet from 3 ships to 1000, so that he wins the first place back.
    game.server.edit("Bob", [](practice::PlayerState& state) { state.part<practice::ArenaState>().fleets = { { shipSid, 1000, 0 } }; });
    logIn("Bob");
    beat("Anna");
    logIn("anna");
    // Being attacked costs Anna her rank but none of her fights, so the count stays at 3.
    checkState(2, 3);
    make<EmailHandler>()->getEmailNum(EmailHandler::Arena);
    // Three reports of her own fights and one of Bob's attack.
    ASSERT_TRUE(runUntil([] { return EmailPort::getPort()->getChallengeEmailNum() == 4; }));
    EXPECT_EQ(EmailPort::getPort()->getChallengeEmaiReadlNum(), 3);

    // Holds two different ids in turn: first that of Anna's newest letter, which she shares, then
    // that of the shared report in the realm's chat, by which Cleo can ask for it.
    int report = 0;
    game.server.edit("anna", [&](const practice::PlayerState& state) { report = mailsOf(state).back().id; });
    make<EmailHandler>()->shareFightReport(report, "Bob 12", false);
    settle();
    game.server.edit(
        "anna", [&](const practice::PlayerState& state) { report = state.realm->part<practice::ChatState>().reports.back().id; });
    logIn("Cleo");
    make<EmailHandler>()->getFightReport(report, [](const Ref<Email>& mail) { openScreen("ReadChallengeFightReportBorder", mail.get()); });
    EXPECT_TRUE(waitFor("Bob challenged Anna."));
    EXPECT_THAT(texts(), Contains("Winner: Bob"));
    logIn("anna");

    skipDay();
    EXPECT_EQ(player().getChallengeRankYesterday(), 2);
    long long gems = player().getGemNum();
    make<ArenaHandler>()->getChallengeAward();
    ASSERT_TRUE(runUntil([] { return player().getIsGetChallengeAward(); }));
    hearNews();
    EXPECT_GT(player().getGemNum(), gems);
    // The rank outlasts midnight while the count of fights starts again at 0.
    checkState(2, 0);
}

TEST_F(ArenaTest, TheOpenListFollowsAFightThatOthersHaveBegun)
{
    openArena();
    saveFormation();
    choose("Opponents");
    ASSERT_EQ(Arena::instance().getRank(), 4);
    // The refusal is meant for the refresh that the event starts. The player hasn't asked for it,
    // so its failure mustn't open a dialog.
    game.server.misbehave(practice::Fault::Refuse, 1, ServerPort::arena);
    fire(EmailPort::eventChanged);
    hearNews();
    EXPECT_THAT(texts(), Not(Contains("Confirm"))) << "nobody has asked for that";
    game.server.edit("anna", [](practice::PlayerState& state) {
        // Turns Bob, Cleo, Dan, Anna around, which takes Anna from rank 4 to 1 without a fight of
        // her own.
        std::ranges::reverse(state.realm->part<practice::ArenaRankingState>().places);
        deliver(state, { .type = Email::ArenaReport, .sentAt = client::currentTimeSeconds(), .fightType = 12, .target = "Bob" });
    });
    hearNews();
    EXPECT_TRUE(runUntil([] { return Arena::instance().getRank() == 1; }));
}

// The list asks for the opponents. While the connection is cut, it keeps a single request, which has to be the player's.
TEST_F(ArenaTest, APlayerFightsWhomHeHasChallengedWhileTheConnectionWasCut)
{
    openArena();
    saveFormation();
    logInAnew([this] {
        cutLine();
        tapOn("Opponents");
        // Gives the list time to ask first, so that the challenge comes second and has to take the
        // place of a request that is already waiting.
        pass(0.5f);
        make<ArenaHandler>()->attackPlayer("Dan");
    });
    skipFight();
}

TEST_F(ArenaTest, AGreyChallengeTellsWhenTheNextFightIs)
{
    openArena();
    saveFormation();
    choose("Opponents");
    // Set on the client alone and after the list has opened, so the line and the button have to
    // follow a change that no answer has brought.
    player().setChallengeTime(300);
    pass(1.1f);
    tapOn("Challenge");
    hearNews();
    const auto isTip = [](const std::string& text) { return text.starts_with("Next fight in"); };
    EXPECT_EQ(std::ranges::count_if(texts(), isTip), 2) << "the line below the list, and a toast";
}

TEST_F(ArenaTest, ASavedFleetIsShownAsSuchAlsoWhenTheAnswerIsLost)
{
    openArena();
    // Does the steps of saveFormation by hand, since just the tap on Save may run while the answer
    // is being lost.
    tapOn("Strongest");
    loseTheAnswer([this] { tapOn("Save"); }, ServerPort::arena);
    EXPECT_THAT(texts(), Contains("Change"));
    EXPECT_THAT(texts(), Not(Contains("Save")));
}

TEST_F(ArenaTest, ACutLineDuringTheReplayLosesNothing)
{
    openArena();
    saveFormation();
    choose("Opponents");
    // Anna leaves after asking, and the login during the replay interrupts her a second time. The
    // fight still has to count once: rank 4 becomes 3, with one fight used.
    askAndLeave(game.server, [] { make<ArenaHandler>()->attackPlayer("Dan"); });
    ASSERT_TRUE(runUntil([] { return Global::isFighting; }));
    logInAnew();
    watch();
    checkState(3, 1);
}

TEST_F(ArenaTest, TheDaysEndTellsTheRankThatCanBeClaimed)
{
    client::IoBuffer push;
    push.writeByte(60);
    // This number comes back below as yesterday's rank.
    push.writeInt(7);
    push.writeByte(0);
    // Starts from the opposite of what is expected, so that the checks after the push can't pass
    // on values that were there before.
    player().setIsGetChallengeAward(true);
    player().setPlayerChallengeCount(5);
    player().setChallengeTime(300);
    ASSERT_EQ(player().getChallengeRankYesterday(), 0);
    game.server.push("anna", ClientPort::news, push);
    ASSERT_TRUE(runUntil([] { return player().getChallengeRankYesterday() == 7; }));
    EXPECT_FALSE(player().getIsGetChallengeAward());
    EXPECT_EQ(player().getPlayerChallengeCount(), 0);
    EXPECT_EQ(player().getChallengeTime(), 0);
}

TEST_F(ArenaTest, TheRankingGoesOnBehindItsFirstPage)
{
    // Fills the 3 places up to 25 by repeating Bob's id. The list needs just the length, so that
    // place 21 lies behind the first page.
    game.server.edit(
        "Bob", [](practice::PlayerState& state) { state.realm->part<practice::ArenaRankingState>().places.resize(25, state.id); });
    openArena();
    saveFormation();
    choose("Ranking");
    ASSERT_TRUE(waitFor("Show more"));
    EXPECT_FALSE(isOnScreen("21"));
    // Moves the list on until the button at its end can be tapped.
    for (int i = 0; i < 3; ++i) {
        drag({ 320, 200 }, { 320, 800 });
        pass(1);
    }
    tapOn("Show more");
    EXPECT_TRUE(waitFor("21"));
}

TEST_F(ArenaTest, OnlyDeletedReportsLeaveTheListAndTheRestStaysInReach)
{
    constexpr int all = 14;
    game.server.edit("anna", [](practice::PlayerState& state) {
        for (int i = 0; i < all; ++i)
            addMail(state, { .type = MailType::ArenaReport, .sentAt = 1000 + i, .fightType = 11, .target = "Rival " + std::to_string(i) });
    });
    openScreen("ChallengeInfoScene");
    ASSERT_TRUE(waitFor("14 in total"));
    // Only 10 of the 14 reports are loaded at first, while the total counts them all. The checks
    // below keep these two numbers apart.
    ASSERT_TRUE(runUntil([] { return EmailPort::challengeEmailArray.size() == 10; }));
    EXPECT_EQ(EmailPort::getPort()->getChallengeEmailNum(), all);

    int newest = EmailPort::challengeEmailArray.front()->getId();
    fire(EmailPort::eventChanged); // a new letter has come
    EXPECT_EQ(EmailPort::challengeEmailArray.size(), 10);
    make<EmailHandler>()->deleteSelectEmails({ newest }, true);
    ASSERT_TRUE(runUntil([] { return EmailPort::getPort()->getChallengeEmailNum() == all - 1; }));
    // Lets later news arrive and then counts again, so that a deletion which is taken back or
    // counted twice shows up.
    hearNews();
    EXPECT_EQ(EmailPort::getPort()->getChallengeEmailNum(), all - 1);
    EXPECT_FALSE(EmailPort::getEmailById(newest));
    // 13 reports are left, so the list can still grow beyond 10 once the next ones are fetched.
    make<EmailHandler>()->getEmail(EmailHandler::Arena, 1);
    ASSERT_TRUE(runUntil([] { return EmailPort::challengeEmailArray.size() > 10; }));
}
