/*
 * Plays the giant ship activity through its screens against a practice server and checks that the
 * game and the server end up with the same state. A test usually prepares the account "anna" with
 * edit, goes through openShip, beginChallenge, shoot and waitForResult in that order, and finishes
 * with compare. Two kinds of time run side by side: the clock and frames that pass moves on, and
 * the press times in m_time that shootAfter gives to the engine. Since edit changes the server's
 * record, a state that the screen should start from has to be set before openShip.
 */
#include "server/activities/GiantShip.h"
#include "client/ClientHelpers.h"
#include "dialogs/AnimationLayer.h"
#include "dialogs/DialogBase.h"
#include "engine/touch/PressTime.h"
#include "game/activity/ActivityManager.h"
#include "game/activity/EfficientPromotionsHandler.h"
#include "game/activity/The_ship_of_activity.h"
#include "game/core/Tell.h"
#include "game/giantship/The_ship_of_war_player.h"
#include "game/login/LoginRoad.h"
#include "kit/str_kit.h"
#include "scene/activity/PromotionDoor.h"
#include "scene/giantship/The_ship_of_war_other.h"
#include "server/PlayerState.h"
#include "stage/PlayerStage.h"

using practice::GiantShipState;
using testing::Contains;
using testing::Not;

namespace {

The_ship_of_war_player& state() { return The_ship_of_war_player::instance(); }

class GiantShipTest : public PlayerStage {
protected:
    // Presses and releases both use this point, so a finger doesn't move between them.
    static constexpr engine::Point ship { 320, 470 };

    // Has to run before the test bodies, because openShip looks the activity up by its type and
    // dereferences the result.
    GiantShipTest() { EfficientPromotionsHandler::renewActivities(); }

    // Serves for reading as well as for changing: compare runs its expectations inside it, on the
    // server's own record.
    void edit(const std::function<void(GiantShipState&)>& change)
    {
        game.server.edit("anna", [&](practice::PlayerState& anna) { change(anna.part<practice::GiantShipState>()); });
    }
    void openShip()
    {
        open("EfficientPromotionsScene");
        PromotionDoor::open(*EfficientPromotionsHandler::find(The_ship_of_activity::type));
        ASSERT_TRUE(waitFor("To battle"));
        settle();
    }
    // Chooses help for 20 of the player's 45 gems.
    void chooseHelp()
    {
        // The flag marks the resources as news, which hearNews then fetches. That way the game
        // knows of the 45 gems before the screen opens.
        game.server.edit("anna", [](practice::PlayerState& anna) {
            anna.resources[practice::PlayerState::Gems] = 45;
            anna.news.resources = true;
        });
        hearNews();
        openShip();
        choose("To battle");
        // Picks the help for 20 gems. The one beside it, at { 258, 600 }, raises the sum to 50,
        // which is 5 more than the player has.
        tap({ 136, 600 });
    }
    void beginChallenge()
    {
        choose("To battle");
        choose("Start");
        // Lets the count-down run out, so that the shots that follow fall into the challenge
        // itself.
        pass(4);
    }
    // Moves the press time on and puts a finger down, but lets no frame pass. Several calls in a
    // row therefore reach the game together, and only their press times tell them apart:
    // shootAfter(0) and then shootAfter(69) press at 1000 and 1069. Each finger has to be lifted
    // under its own number.
    void shootAfter(std::uint32_t milliseconds, int finger = 0)
    {
        engine::setPressTime(m_time += milliseconds);
        touches.began(finger, ship);
    }
    void lift(int finger = 0) { touches.ended(finger, ship); }
    // Taps ten times a second. Stays on time on a busy machine, too, because a challenge is short.
    void shoot(int times)
    {
        for (int i = 1; i <= times; ++i) {
            // The clock is read before the tap and set back afterwards by whatever the tap and
            // hearNews took. If they took 30 milliseconds, it is advanced by -30, and pass(0.1f)
            // then adds the 100 that the press time has moved on, too.
            const std::int64_t now = client::currentTimeMillis();
            shootAfter(100);
            lift();
            if (i % 20 == 0)
                hearNews();
            client::advanceClock(now - client::currentTimeMillis());
            pass(0.1f);
        }
    }
    void waitForResult()
    {
        // Waits at most 20 times 2 seconds. When the result doesn't come, this fails nothing by
        // itself; the expectations after it do.
        for (int i = 0; i < 20 && !std::ranges::count(texts(), "Cease fire!"); ++i) {
            pass(2);
            hearNews(); // gets the answers to the game's requests, which would run out of time otherwise
        }
        settle(2); // the result can't be closed for the first two seconds
    }
    // The sum of the levels of all attributes that the player has for the giant ship
    static int levels()
    {
        int sum = 0;
        // A new player has level 1 in each attribute, so the sum starts at the number of
        // attributes, and each upgrade adds 1. After the first one it is 5.
        for (int attribute = 0; attribute < The_ship_of_war_player::attributes; ++attribute)
            sum += state().getLevel(static_cast<The_ship_of_war_player::Attribute>(attribute));
        return sum;
    }
    // Checks that the game and the server agree about the giant ship.
    void compare()
    {
        edit([](const GiantShipState& there) {
            // Compares all four values as one tuple, so a failure prints them together. Nothing
            // here waits for the server, so the answer to the last order must have come in before.
            EXPECT_EQ(std::tuple(state().getBossLv(), state().getBossNowDamage(), state().getGold(), state().getAvailableChallengeTimes()),
                std::tuple(there.ship, there.damage, there.gold, there.challenges));
        });
    }

private:
    // Press time of the latest shot in milliseconds. It only grows within a test, and starts at
    // 1000 again in the next one, because each test gets a new fixture.
    std::uint32_t m_time = 1000;
};

} // namespace

// The five presses come at 1000, 1069, 1070, 1269 and 1270, with no frame between them, and only
// three may count. The one at 1069 follows the first by 69 milliseconds, just short of the 70 that
// the next one keeps.
TEST_F(GiantShipTest, TapsCountByTheirOwnTimesAlsoWhenALongFrameHasHeldThemUp)
{
    openShip();
    beginChallenge();
    shootAfter(0);
    lift();
    shootAfter(69);
    lift();
    shootAfter(1); // 70 milliseconds after the first tap
    shootAfter(199, 1); // the first finger is still down
    shootAfter(1, 2);
    for (int finger : { 0, 1, 2 })
        lift(finger);
    waitForResult();
    EXPECT_THAT(texts(), Contains("Shots: 3"));
}

TEST_F(GiantShipTest, AChallengeBringsWhatItsResultSays)
{
    openShip();
    beginChallenge();
    shoot(150); // the first ship sinks after so many shots
    // All 10 fights are still there at this point; the count falls to 9 with the result.
    EXPECT_GT(state().getAvailableChallengeTimes(), 9) << "the server hasn't heard of it yet";
    waitForResult();
    EXPECT_THAT(texts(), Contains("Shots: 150"));
    EXPECT_THAT(texts(), Contains("Ships sunk: 1"));
    EXPECT_EQ(state().getBossLv(), 2);
    // The player began without gold, so all he has now came from this challenge and must equal the
    // sum on the result.
    EXPECT_THAT(texts(), Contains("+" + str_kit::getLongNumString(state().getGold())));
    compare();

    choose("Confirm");
    EXPECT_THAT(texts(), Contains("Fights left: 9 of 10"));
    EXPECT_THAT(texts(), Contains("Giant ship 2"));
    compare();
}

TEST_F(GiantShipTest, WhenItEndsItsResultGoesToo)
{
    openShip();
    beginChallenge();
    shoot(5);
    waitForResult();
    ASSERT_THAT(texts(), Contains("Cease fire!"));
    // Makes the activity end at this moment, while its result is still open.
    EfficientPromotionsHandler::find(The_ship_of_activity::type)->setTime(client::currentRectifiedTimeSeconds());
    settle(3);
    EXPECT_THAT(texts(), Not(Contains("Cease fire!")));
    EXPECT_THAT(texts(), Contains("What's on"));
    choose("News"); // works only if nothing keeps touches away
    EXPECT_THAT(texts(), Contains("Fair winds for traders"));
}

// No result is waited for here: the damage of the ten shots has to be on the server although the
// challenge was left early.
TEST_F(GiantShipTest, WhoLeavesInTheMiddleKeepsWhatHeHasDone)
{
    openShip();
    beginChallenge();
    shoot(10);
    tap({ 606, 928 });
    settle(2);
    EXPECT_THAT(texts(), Not(Contains("Sailing era")));
    EXPECT_GT(state().getBossNowDamage(), 0);
    compare();
}

TEST_F(GiantShipTest, WhoeverIsLoggedOutInTheMiddleCanLogInAtOnce)
{
    openShip();
    beginChallenge();
    shoot(5);
    LoginRoad::returnLoginScene();
    director.getRunningScene()->removeAllChildren(); // the login screen takes the place of all others
    // No frame passes after the removal, so the layer must be hidden by then and not only later.
    EXPECT_FALSE(AnimationLayer::instance()->isVisible()) << "something keeps touches away";
}

TEST_F(GiantShipTest, MoreThanShellsCanDoIsntBelieved)
{
    // The game loads level 30 when the screen opens. The second edit lowers it on the server
    // alone, so the shots do more damage than the server thinks possible. It then grants neither
    // gold nor damage, but the fight is used up.
    edit([](GiantShipState& there) { there.levels = { 30, 1, 1, 1 }; });
    openShip();
    beginChallenge();
    edit([](GiantShipState& there) { there.levels = { 1, 1, 1, 1 }; });
    shoot(10);
    waitForResult();
    fire(DialogBase::eventCloseDialogs);
    settle(2);
    EXPECT_EQ(state().getGold(), 0);
    EXPECT_EQ(state().getBossNowDamage(), 0);
    EXPECT_THAT(texts(), Contains("Fights left: 9 of 10"));
    compare();
}

TEST_F(GiantShipTest, TheLastShipEndsTheHunt)
{
    edit([](GiantShipState& there) {
        // Ship 100 is the last one, and it is already damaged so far that eight shots sink it. The
        // challenge must then end within the 3 seconds below, without waiting for its normal time.
        there.ship = 100;
        there.levels = { 100, 26, 100, 100 };
        there.damage = 83'000'000;
    });
    openShip();
    beginChallenge();
    shoot(8);
    pass(3);
    ASSERT_THAT(texts(), Contains("Cease fire!")) << "there is nothing left to shoot at";
    settle();
    EXPECT_GT(state().getBossNowDamage(), 83'000'000) << "the server has heard what was done to it";
    choose("Confirm");
    EXPECT_TRUE(state().getClearance());
    EXPECT_EQ(state().getClearanceRank(), 1);
    EXPECT_THAT(texts(), Not(Contains("To battle")));
    // Loads the state from the server again, so that compare doesn't just see what the game has
    // remembered.
    logInAnew();
    settle();
    compare();

    EXPECT_TRUE(state().hasClaimable());
    // Each record holds the same number twice: first 0 and 0, then 1800 and 1800. The change from
    // one to the other has to wipe out the claim of the old round.
    for (int secondsLeft : { 0, 1800 }) { // the round ends, and the next one begins
        client::IoBuffer record;
        record.writeInt(secondsLeft);
        record.writeInt(secondsLeft);
        ActivityManager::find<The_ship_of_activity>()->bytesRead(&record);
    }
    EXPECT_FALSE(state().hasClaimable()) << "he has to sink the first ship again";
}

TEST_F(GiantShipTest, HelpCostsGemsOnceItIsOrdered)
{
    chooseHelp();
    settle();
    EXPECT_THAT(texts(), Contains("Together: 20 gems"));
    EXPECT_EQ(player().getGemNum(), 45);
    tap({ 258, 600 }); // chooses a second thing, which makes both together too dear
    settle();
    EXPECT_THAT(texts(), Contains("You need 5 more gems. Buy some?"));
    choose("Cancel");
    EXPECT_THAT(texts(), Contains("Together: 20 gems"));
    choose("Start");
    choose("Confirm");
    pass(4);
    hearNews();
    // Only the order takes the 20 gems: 45 - 20 = 25. Choosing left all 45 in place.
    EXPECT_EQ(player().getGemNum(), 25);
    waitForResult();
    EXPECT_GT(state().getBossNowDamage(), 0) << "it fires by itself";
    compare();
}

// The first new login comes before the order, the second after the payment. Nobody shoots in this
// test, so damage can come only from the help.
TEST_F(GiantShipTest, HelpThatIsPaidForComesAlsoAfterANewLogin)
{
    chooseHelp();
    logInAnew();
    choose("Start");
    choose("Confirm");
    logInAnew(); // during the count-down to the challenge
    pass(4);
    waitForResult();
    EXPECT_GT(state().getBossNowDamage(), 0);
    compare();
}

TEST_F(GiantShipTest, GoldRaisesAnAttributeAndSunkShipsBringRewards)
{
    edit([](GiantShipState& there) {
        there.gold = 100;
        // Being at ship 2 means that one ship is sunk, so there is just one reward to claim, and
        // nothing is left after it.
        there.ship = 2;
    });
    openShip();
    choose("Upgrades");
    choose("Upgrade");
    EXPECT_EQ(levels(), 5);
    EXPECT_LT(state().getGold(), 100);
    compare();

    The_ship_of_war_other::create(The_ship_of_war_other::Rewards)->slideIn();
    settle();
    tap({ 540, 685 }); // the first "Claim"; those below it are grey
    settle();
    EXPECT_FALSE(state().hasClaimable());
    closePane();
    choose("Ranking");
    ASSERT_TRUE(state().getOwnPlace());
    EXPECT_EQ(state().getOwnPlace()->longValue, 1);
}

TEST_F(GiantShipTest, QuickTapsOnUpgradeAllCount)
{
    edit([](GiantShipState& there) { there.gold = 100'000; });
    openShip();
    choose("Upgrades");
    for (int taps = 1; taps <= 6; ++taps) {
        tapOn("Upgrade");
        // Waits only for the new level and for the layer that keeps touches away, without the
        // pauses of choose. With four attributes, the first tap must lead to 5 and the sixth to
        // 10.
        ASSERT_TRUE(runUntil([taps] {
            return levels() == The_ship_of_war_player::attributes + taps && !AnimationLayer::instance()->isVisible();
        })) << taps;
    }
    compare();
}

TEST_F(GiantShipTest, ChallengesComeBackOneByOne)
{
    const int next = client::currentTimeSeconds() + 60;
    edit([next](GiantShipState& there) {
        there.challenges = 8;
        there.nextAt = next;
    });
    openShip();
    EXPECT_EQ(state().getAvailableChallengeTimes(), 8);
    // 61 seconds pass the moment at which the ninth challenge is due. The next one is due 7200
    // seconds after that moment, not after the time of asking; the 5 seconds of tolerance cover
    // what the test itself takes.
    client::advanceClock(61'000);
    EXPECT_EQ(state().getAvailableChallengeTimes(), 9);
    EXPECT_NEAR(client::currentTimeSeconds() + state().getNextChallengeTimesTime(), next + 7200, 5);
    // Six hours would bring three more challenges, but 10 is the limit, so only one is added.
    client::advanceClock(3 * 7'200'000);
    EXPECT_EQ(state().getAvailableChallengeTimes(), 10) << "there is room for no more";
}
