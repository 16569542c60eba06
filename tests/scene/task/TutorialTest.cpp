/*
 * Plays the tutorials like a player who does what the guide asks, and breaks in at chosen steps
 * with cut lines, lost answers, new logins or the wish to leave. play() is the centre: in each
 * round it waits, lets a callback disturb a step the first time it is seen, and otherwise follows
 * the guide. It returns the steps it has followed, which the tests compare with the chain that
 * stepsFrom() reads from the tutorial's own data. resumeAt() starts a test in the middle, and
 * expectFreedom() checks at the end that nothing leads or blocks the player any more. The fixtures
 * further down prepare the workshop, the lotto and the officers' college in the same way.
 */
#include "client/ClientHelpers.h"
#include "common/PortSite.h"
#include "common/ServerPort.h"
#include "decor/ScrollView.h"
#include "dialogs/AnimationLayer.h"
#include "dialogs/OnTop.h"
#include "engine/file/Settings.h"
#include "engine/touch/KeyDispatcher.h"
#include "game/battle/FightManager.h"
#include "game/core/Openable.h"
#include "game/core/Tell.h"
#include "game/guide/AssistantManager.h"
#include "game/guide/EquipmentManager.h"
#include "game/guide/GuideDriver.h"
#include "game/guide/GuideManager.h"
#include "game/guide/GuideTarget.h"
#include "game/guide/LottoManager.h"
#include "game/guide/OfficerSystemGuideManager.h"
#include "game/login/LoginHandle.h"
#include "game/login/LoginRoad.h"
#include "game/login/LoginTarget.h"
#include "game/lottery/LottoHandler.h"
#include "game/officer/OfficerSystem.h"
#include "sample/building/Building.h"
#include "sample/campaign/CheckPointInfo.h"
#include "sample/island/Island.h"
#include "sample/prop/Equipment.h"
#include "sample/role/Player.h"
#include "scene/main/MainScene.h"
#include "scene/main/TaskNodes.h"
#include "server/equipment/ArmouryState.h"
#include "server/login/Accounts.h"
#include "server/spies/SpiesState.h"
#include "server/welfare/WelfareState.h"
#include "stage/Buttons.h"
#include "stage/CutLine.h"
#include "stage/GuidePlayer.h"
#include "stage/LoginStage.h"
#include "ui/GuideLayer.h"

namespace {

using Steps = std::vector<std::string>;

class TutorialTest : public LoginStage, public testing::WithParamInterface<float> {
protected:
    TutorialTest()
        : LoginStage({ "CreateRoleScene", "RealLoginScene" })
    {
        // The size has to be set before logIn(), since the first screens are laid out while
        // logging in.
        director.setDesignSize({ 640, GetParam() });
        game.server.setTeaching(true);
        engine::Settings::instance().setText(LoginHandle::LAST_SERVER_KEY, {}); // as on a new device
        logIn();
    }

    // Goes the whole way from the login screen to a new main screen. The inherited logInAnew()
    // without an argument only restores a lost connection.
    void logIn()
    {
        LoginTarget target;
        target.server.address = game.server.gameAddress();
        target.server.name = "Dawn Harbour";
        logInAnew([&] { LoginRoad::logIn(target); });
    }

    // Acts like closing the game and starting it again. The empty scene takes the old one off the
    // stage, and step(0) lets the director change scenes without game time going by. The record of
    // opened scenes is cleared, because isNameAsked() compares all of it.
    void comeAgain()
    {
        LoginRoad::returnLoginScene("");
        director.replaceScene(engine::Scene::create());
        director.step(0);
        opened.clear();
        logIn();
    }

    // Starts the game as if the player had done all steps before this one.
    void resumeAt(int step)
    {
        comeAgain();
        waitAMoment(); // else what the game reports now would undo the next lines
        // The mark is kept twice, on the server and on the device. Both get the same step, and the
        // second comeAgain() makes the game start from them.
        editPlayer([step](practice::PlayerState& player) { player.taskMark = step; });
        engine::Settings::instance().setInteger(markKey(), step);
        comeAgain();
    }
    // Changes only the server's record of this device's guest. The game learns of it through news
    // or at the next login, so callers go on with hearNews() or comeAgain().
    void editPlayer(const std::function<void(practice::PlayerState&)>& change)
    {
        game.server.edit(practice::guestOf(Global::OS_UDID), change);
    }
    // Each server and player has its own mark: with the server "S" and the id 7, the key is
    // "S_7_taskMark". It reads Global::player, so somebody has to be logged in.
    static std::string markKey()
    {
        return engine::Settings::instance().getText(LoginHandle::LAST_SERVER_KEY) + "_" + std::to_string(Global::player->getId())
            + "_taskMark";
    }

    void waitAMoment()
    {
        pass(0.25f);
        hearNews(); // else the game's time outruns the server's answers
        // Gives the game at least five looks to show its waiting animation, then waits until that
        // is gone. The result of runUntil() isn't used, so a wait that lasts too long shows up
        // only in what the caller checks next.
        int frames = 0;
        runUntil([&] { return ++frames > 4 && !AnimationLayer::instance()->isVisible(); });
    }

    // Plays until the condition holds, and returns the steps that asked for something. `disturb` can let something go wrong
    // at each step, before the player taps.
    template <class Condition> Steps play(Condition isDone, const std::function<void(const std::string&)>& disturb = {})
    {
        Steps steps;
        std::set<std::string> disturbed;
        for (int moment = 0; moment < mostMoments && !isDone(); ++moment) {
            waitAMoment();
            std::string waiting = waitingGuideStep();
            // insert().second is true only the first time, so each step is disturbed once and
            // followed normally when it comes up again.
            if (disturb && !waiting.empty() && disturbed.insert(waiting).second) {
                disturb(waiting);
                // The limit counts from the last disturbance, so a long chain with one at each
                // step doesn't run out of moments.
                moment = 0;
                // Nothing is tapped in this round: the disturbance may have ended the tutorial or
                // led to another step, so both are looked up again.
                continue;
            }
            std::string step = followGuide();
            // A step that needs several taps is noted once: guide_1, guide_1, guide_2 gives two
            // entries. One that returns after another step is noted again, so a comparison with
            // stepsFrom() finds it.
            if (!step.empty() && (steps.empty() || steps.back() != step))
                steps.push_back(step);
        }
        EXPECT_TRUE(isDone()) << "it ends at " << (steps.empty() ? "nothing" : steps.back()) << "; the screen says "
                              << testing::PrintToString(texts());
        return steps;
    }

    // The key must not close the screen that the step points at. Time passes before the line is
    // cut, so that a wrong close would have taken effect.
    void pressBackAndCutLine()
    {
        director.getKeyDispatcher().back();
        pass(0.5f);
        logInAnew();
    }

    // Plays up to this step, and lets something happen before the player does it.
    void playTo(const std::string& step, const std::function<void()>& happen)
    {
        bool hasHappened = false;
        // The flag ends play() right after the callback, so the step itself is left to the
        // callback. If the step never comes, play() reports where it got stuck.
        play([&] { return hasHappened; },
            [&](const std::string& waiting) {
                if (waiting != step)
                    return;
                hasHappened = true;
                happen();
            });
    }

    static bool isNameAsked() { return opened == "C"; }

    void expectFreedom()
    {
        waitAMoment();
        EXPECT_TRUE(GuideManager::checkGuide());
        EXPECT_FALSE(GuideLayer::isOnStage());
        // This value belongs to the class and not to one view, so a tutorial that left it changed
        // would affect lists on later screens too.
        EXPECT_LT(ScrollView::moveOffsetValue, 100);
        EXPECT_FALSE(AnimationLayer::instance()->isVisible());
    }

    // The ids of a chain's steps, without those that only wait
    static Steps stepsFrom(const std::string& first)
    {
        constexpr int waits = 3;
        Steps steps;
        // Follows the next ids until one names no step. Steps that only wait are left out, because
        // followGuide() has nothing to do there and play() doesn't note them.
        for (const GuideStep* step = GuideDriver::stepNamed<GuideStep>(first); step;
             step = GuideDriver::stepNamed<GuideStep>(step->getNextId()))
            if (step->getType() != waits)
                steps.push_back(step->getId());
        return steps;
    }

    // Lets the helper lead the player through one of his tours.
    void takeTour(const std::string& first)
    {
        AssistantManager::assistantAction(first);
        // The tour counts as over once the layer is gone. The layer has to be on the stage as soon
        // as the action returns, or play() would end at once with an empty list.
        EXPECT_EQ(play([] { return !GuideLayer::isOnStage(); }), stepsFrom(first));
        expectFreedom();
    }

    // Each round lets at least 0.25 pass, so this allows 200 or more of game time between two
    // disturbances.
    static constexpr int mostMoments = 800;
};

// The parameter is the design height, so the tests run at 640 by 960 and at 640 by 1136.
INSTANTIATE_TEST_SUITE_P(Designs, TutorialTest, testing::Values(960, 1136));

} // namespace

TEST_P(TutorialTest, ANewPlayerIsLedThroughEachStepOnceToHisName)
{
    EXPECT_FALSE(GuideManager::checkGuide());
    EXPECT_EQ(play(isNameAsked), stepsFrom("guide_1"));
    expectFreedom();
    Island& island = *Global::player->getIsland();
    // The guide's orders have to be carried out as well as tapped: one fleet is under way, and
    // both sites are built on.
    EXPECT_EQ(island.getActionFleet().size(), 1u);
    for (int site : { 10, 17 })
        EXPECT_TRUE(island.getBuildingByIndex(site)) << site;
}

TEST_P(TutorialTest, TheNewPortIsCoveredUntilItsOpeningBegins)
{
    constexpr float pictures = 9.5f;
    constexpr engine::Color4 ground { 10, 32, 50, 255 };
    const engine::Point menu { 320, 40 };
    pass(pictures);
    // Ends the battle at once instead of playing it, which leads straight to the moment when the
    // port appears.
    fire(FightManager::eventTutorialOver);
    int frames = 0;
    auto isOpening = [&] {
        if (isShown(Global::translate("game_start_guide_tip")))
            return true;
        if (engine::as<MainScene>(director.getRunningScene()->getChildren().front())) {
            // Each frame that shows the port before its opening must have the plain colour where
            // the menu lies.
            ++frames;
            EXPECT_EQ(colorAt(menu), ground);
        }
        // Stops at the first wrong frame; otherwise each later one would report the same failure
        // again.
        return HasFailure();
    };
    ASSERT_TRUE(runUntil(isOpening));
    // If the port had never been seen before the opening, no colour would have been checked.
    EXPECT_GT(frames, 0);
    EXPECT_FALSE(isShown(Global::translate("guide_animation_after")));
}

TEST_P(TutorialTest, ALineThatIsCutInTheFirstSessionLeavesTheStepOpen)
{
    playTo("guide_1", [this] {
        logInAnew();
        EXPECT_TRUE(runUntil([] { return waitingGuideStep() == "guide_1"; }));
    });
}

// With some steps the game reports how far the player is. While the line is cut, it keeps a single request, which has to be
// the player's order.
TEST_P(TutorialTest, WhatANewPlayerOrdersWhileTheLineIsCutIsCarriedOut)
{
    playTo("guide_1", [this] {
        logInAnew([this] {
            cutLine();
            // 14 taps with half a unit of time after each: the player goes on for 7 without a
            // line, long enough for the game to want to report steps while the order is still
            // kept.
            for (int taps = 0; taps < 14; ++taps) {
                followGuide();
                pass(0.5f);
            }
        });
        // The yard can only come from the server, so the order has outlived the cut line.
        EXPECT_TRUE(runUntil([] { return Global::player->getIsland()->getBuildingByIndex(PortSite::firstYard); }));
    });
}

TEST_P(TutorialTest, WhoOpensTheSeaWhileTheLineIsCutWaitsThereForItsIslands)
{
    constexpr int openSea = 33;
    resumeAt(openSea);
    ASSERT_TRUE(runUntil([] { return waitingGuideStep() == "guide_33"; }));
    waitAMoment();
    logInAnew([this] {
        cutLine();
        followGuide();
        pass(6);
        // The step after this one needs the islands, which can't arrive yet. The guide has to step
        // back until they do, and guide_34 comes only after the line is restored.
        EXPECT_FALSE(GuideDisplay::isLeading()) << "he can look around meanwhile";
    });
    EXPECT_TRUE(runUntil([] { return waitingGuideStep() == "guide_34"; }));
}

TEST_P(TutorialTest, ThePictureOfAStepDoesNotHideTheBusyRing)
{
    const char* ordersYard = "guide_4";
    playTo(ordersYard, [&] {
        const std::string words = Global::translate(GuideDriver::stepNamed(ordersYard)->getText());
        EXPECT_THAT(texts(), testing::Contains(words));
        // Only the answer is lost, and only once, so the game goes on waiting for it and has to
        // show the ring.
        game.server.misbehave(practice::Fault::LoseReply, 1, ServerPort::building);
        followGuide();
        EXPECT_TRUE(runUntil([] { return AnimationLayer::instance()->isRingShown(); }));
        pass(0.1f);
        // The words belong to the step's picture; once they are gone, the picture no longer covers
        // the ring.
        EXPECT_THAT(texts(), testing::Not(testing::Contains(words)));
    });
}

TEST_P(TutorialTest, EachTourOfTheHelperCanBeTakenToItsEnd)
{
    resumeAt(practice::PlayerState::tutorialEnd);
    for (const char* tour : { "base_build_1", "exploit_resourse_1", "not_join_alliance_1", "guard_home_1", "military_presence_not_1",
             "govern_1", "learn_skill_1", "not_void_test_1", "not_tec_study_1", "support_1", "fight_level_1", "fight_player_1",
             "chanllenge_BOSS_1", "not_explore_relic_1", "not_void_raiders_1", "look_rank_1", "world_chat_1", "add_friend_1" }) {
        // A tour may end on another screen, and the next one has to start from the main screen.
        openScreen("MainScene");
        waitAMoment();
        takeTour(tour);
    }
}

TEST_P(TutorialTest, EachTourForAnExperiencedPlayerCanBeTakenToItsEnd)
{
    resumeAt(practice::PlayerState::tutorialEnd);
    editPlayer([](practice::PlayerState& player) {
        player.level = 60;
        player.buildings[PortSite::commandCentre].level = 30;
        player.buildings[PortSite::research] = { Building::Research, 3 };
        // A converted yard doesn't stay on its site: the first yard is removed and put back as a
        // refit yard at its site number plus an offset.
        player.buildings.erase(PortSite::firstYard);
        player.buildings[PortSite::firstYard + PortSite::converted] = { Building::RefitYard, 3 };
        player.buildings[PortSite::secondYard] = { Building::Shipyard, 3 };
    });
    comeAgain();
    for (const char* tour : { "has_join_alliance_1", "military_presence_has_1_1", "has_void_test_1", "has_tec_study_1",
             "has_explore_relic_1", "has_void_raiders_1" }) {
        openScreen("MainScene");
        waitAMoment();
        takeTour(tour);
    }
}

// A player who logs in anew in the middle of a tour comes to a new main screen.
TEST_P(TutorialTest, ATourThatWasBrokenOffLeavesTheNextOneAlone)
{
    resumeAt(practice::PlayerState::tutorialEnd);
    openScreen("MainScene");
    AssistantManager::assistantAction("govern_1");
    waitAMoment();
    // The login comes in the middle of the tour, and nothing tells the tour to stop. Neither its
    // layer nor its position in the chain may reach the new main screen.
    logIn();
    expectFreedom();
    takeTour("support_1");
}

namespace {

// Lets something go wrong at any step. One screen height is enough, since this takes long.
class TutorialBreakTest : public TutorialTest {
protected:
    // The base class has already logged in, so the account exists and its mark can be set. The
    // tests begin at step 1 instead of the opening pictures.
    TutorialBreakTest() { resumeAt(1); }

    // Only waits and never taps, so the step has to come by itself. It returns at once if the step
    // is already there, and a small number of moments also checks that it comes soon.
    bool comesTo(const std::string& step, int moments = 40)
    {
        for (int moment = 0; moment < moments && waitingGuideStep() != step; ++moment)
            waitAMoment();
        return waitingGuideStep() == step;
    }

    static constexpr int campaign = 26;

    void playWith(const std::function<void(const std::string&)>& disturb)
    {
        play(isNameAsked, disturb);
        expectFreedom();
    }
};

INSTANTIATE_TEST_SUITE_P(Design, TutorialBreakTest, testing::Values(960));

} // namespace

TEST_P(TutorialBreakTest, APlayerWhoComesAgainCanGoOnFromEachStep)
{
    // After the restart, play() finds the same step waiting and follows it, since each step is
    // disturbed only once.
    playWith([this](const std::string&) { comeAgain(); });
}

TEST_P(TutorialBreakTest, TheBackKeyClosesNothingUnderAStepAndACutLineChangesNothing)
{
    playWith([this](const std::string&) { pressBackAndCutLine(); });
}

TEST_P(TutorialBreakTest, ItCanBeLeftAtEachStep)
{
    Steps left;
    std::string last = stepsFrom("guide_1").back();
    auto leave = [&](const std::string& step) {
        // The last step asks for the name, and leaving leads there anyway, so it can't be left
        // itself.
        if (step == last)
            return;
        // Leaving moves the mark to the end. The old one is kept so that resumeAt() can bring the
        // player back and the outer play() goes on to the next step.
        int mark = engine::Settings::instance().getInteger(markKey());
        ASSERT_TRUE(leaveGuide()) << step;
        waitAMoment();
        tapOn("Confirm");
        // A second play() inside the callback of the first, with a list of its own: whoever has
        // left sees nothing but the last step.
        EXPECT_EQ(play(isNameAsked), Steps { last }) << step;
        expectFreedom();
        left.push_back(step);
        resumeAt(mark);
    };
    play(isNameAsked, leave);
    // A failed ASSERT only ends the callback, so the count shows whether each step but the last
    // was really left: of 30 steps, 29.
    EXPECT_EQ(left.size(), stepsFrom("guide_1").size() - 1);
}

// The new login tells what has become of the order. The screen that the next step closes is still open.
TEST_P(TutorialBreakTest, AnOrderThatNobodyHasAnsweredHoldsNobodyUp)
{
    // Steps that send an order, each with the port whose answer is to be cut off.
    const std::map<std::string, int> orders { { "guide_4", ServerPort::building }, { "guide_7", ServerPort::task },
        { "guide_12", ServerPort::building }, { "guide_17", ServerPort::building }, { "guide_30", ServerPort::fleet },
        { "guide_37", ServerPort::fleet } };
    std::size_t lost = 0;
    const Steps steps = play(isNameAsked, [&](const std::string& step) {
        if (!orders.contains(step))
            return;
        ++lost;
        game.server.misbehave(practice::Fault::CutReply, 1, orders.at(step));
        // The step is followed while logging in anew: the order reaches the server, but the line
        // breaks in place of the answer.
        logInAnew(followGuide);
    });
    expectFreedom();
    EXPECT_EQ(lost, orders.size());
    // The callback follows these steps itself, and play() doesn't note that. One that is in the
    // list was therefore asked for a second time.
    for (const auto& [step, port] : orders)
        EXPECT_THAT(steps, testing::Not(testing::Contains(step))) << "nobody pays twice";
}

// The line breaks with his order, and he comes again some minutes later.
TEST_P(TutorialBreakTest, WhoseFirstFleetHasArrivedMeanwhileIsAskedForNoOther)
{
    // In milliseconds: 4 * 60 * 1000 = 240000, or four minutes.
    constexpr int untilArrived = 4 * 60 * 1000;
    const Steps steps = play(isNameAsked, [&](const std::string& step) {
        if (step != "guide_37")
            return;
        game.server.misbehave(practice::Fault::CutReply, 1, ServerPort::fleet);
        followGuide();
        // The fault is used up when the server has dealt with the order. If the clock moved on
        // earlier, the fleet might not have set out yet.
        EXPECT_TRUE(runUntil([this] { return game.server.countFaultsLeft() == 0; }));
        client::advanceClock(untilArrived);
        comeAgain();
    });
    EXPECT_THAT(steps, testing::Not(testing::Contains("guide_37")));
}

TEST_P(TutorialBreakTest, WhoHasLeftItWithoutAnAnswerIsLedNoFurther)
{
    ASSERT_TRUE(comesTo("guide_1"));
    ASSERT_TRUE(leaveGuide());
    waitAMoment();
    // The server may know that he has left, but the game gets no answer to it. It must not lead
    // him on for want of one.
    loseTheAnswer([this] { tapOn("Confirm"); }, ServerPort::player);
    EXPECT_EQ(play(isNameAsked), Steps { stepsFrom("guide_1").back() });
    expectFreedom();
}

// The button grows under the player's finger, but the tutorial must not take it for one that has moved.
TEST_P(TutorialBreakTest, WhoPressesLongIsLedOnAtOnce)
{
    constexpr int sooner = 10; // the next step comes within so many moments; to find a target that has moved, the tutorial needs more
    resumeAt(campaign);
    ASSERT_TRUE(comesTo("guide_26"));
    followGuide();
    EXPECT_TRUE(comesTo("guide_27", sooner));
}

TEST_P(TutorialBreakTest, AThumbThatRestsOnTheScreenHoldsNobodyUp)
{
    constexpr int thumb = 1;
    resumeAt(campaign);
    ASSERT_TRUE(comesTo("guide_26"));
    touches.began(thumb, { 4, 500 });
    followGuide();
    EXPECT_TRUE(comesTo("guide_27"));
    touches.ended(thumb, { 4, 500 });
}

TEST_P(TutorialBreakTest, WhoGoesAheadAloneIsLedOnFromThere)
{
    constexpr int firstPoint = 1101;
    resumeAt(campaign);
    ASSERT_TRUE(comesTo("guide_26"));
    openScreen("StoryScene");
    // He has opened by himself what guide_26 asks for, so that step counts as done.
    EXPECT_TRUE(comesTo("guide_27")) << "a tap leads there";

    openScreen("TaskScene");
    pass(6);
    // Changes only what the game knows of the campaign. The steps up to the battle have lost their
    // purpose, so the guide goes on with guide_31.
    Global::player->getCheckPointInfo()->checkPointFlush(firstPoint); // the player wins the battle without the tutorial
    tapOn("#close");
    EXPECT_TRUE(comesTo("guide_31")) << "the chart is still open";
    followGuide();
    // Nothing may come between guide_31 and guide_33, since the battle is already won.
    EXPECT_TRUE(comesTo("guide_33")) << "and nothing else";
}

// No task is called like a later step's button, or the tutorial would point to the task and hold the player there.
TEST_P(TutorialBreakTest, WhoLooksAtHisTasksComesBackToTheStep)
{
    resumeAt(9);
    ASSERT_TRUE(comesTo("guide_9"));
    openScreen("TaskScene");
    // Long enough for the guide to look for its target on the wrong screen and be misled by what
    // it finds there.
    pass(8);
    tapOn("#close");
    EXPECT_TRUE(comesTo("guide_9")) << waitingGuideStep() << testing::PrintToString(texts());
}

TEST_P(TutorialBreakTest, ASpysLessonDoesNotReachTheNextLogin)
{
    resumeAt(practice::PlayerState::tutorialEnd);
    editPlayer([](practice::PlayerState& player) { player.level = 20; });
    comeAgain();
    openScreen("spyMainScene");
    ASSERT_TRUE(comesTo("spyguide_1"));
    editPlayer([](practice::PlayerState& player) { // on another device
        // The server now has a spy whom the game hasn't heard of. After the next login the lesson
        // has nothing left to teach, and it must not go on from where it was.
        player.part<practice::SpiesState>().hire(101, player.id, player.clock);
    });
    comeAgain();
    expectFreedom();
}

// The row that the step lights up has a "?", which opens a card in place of what the next step points at.
TEST_P(TutorialBreakTest, WhoReadsACardInTheLitRowComesBackToTheStepAtOnce)
{
    const char* choosesShip = "guide_11";
    playTo(choosesShip, [&] {
        const engine::Rect row = *GuideTarget::find("sample_ship_name_10001");
        auto buttons = buttonsOnScreen();
        // The row is a button too. Buttons as wide as the row are dropped, as are those whose
        // centre lies outside it, which leaves the small one within.
        std::erase_if(buttons, [&](const auto& button) {
            return button.lock()->getContentSize().width >= row.size.width || !row.contains(centreOf(*button.lock()));
        });
        ASSERT_FALSE(buttons.empty());
        tap(centreOf(*buttons.back().lock()));
        ASSERT_TRUE(runUntil(isModalOpen));
        pass(1);
        director.getKeyDispatcher().back();
        ASSERT_TRUE(runUntil([] { return !isModalOpen(); }));
        // A short wait without waitAMoment(): the step has to be back by then, not after a long
        // search for its target.
        pass(1.5f);
        EXPECT_EQ(waitingGuideStep(), choosesShip);
    });
}

namespace {

class WorkshopTutorialTest : public TutorialTest {
protected:
    WorkshopTutorialTest()
    {
        editPlayer([](practice::PlayerState& player) {
            player.level = 20;
            addEquipment(player, ownPiece, 1);
        });
        resumeAt(practice::PlayerState::tutorialEnd);
        openScreen("MainScene");
        waitAMoment();
        // Noted before the workshop opens, because its tutorial lends money as soon as it begins.
        m_money = Global::player->getMoney();
        EquipmentManager::openWorkshop();
    }

    static bool isOver() { return !EquipmentManager::isGuide(); }

    void expectOwnThings()
    {
        expectFreedom();
        EXPECT_TRUE(EquipmentManager::isFinish());
        // The player's own piece must be the only one left: what was lent has gone, and his own
        // thing hasn't gone with it.
        ASSERT_EQ(Global::player->getAllEquipArray().size(), 1u);
        EXPECT_EQ(Global::player->getAllEquipArray()[0]->getSid(), ownPiece);
        EXPECT_EQ(Global::player->getLevel(), 20);
        // Leaves room for what the player earns meanwhile, but not for a loan that was never taken
        // back.
        EXPECT_LT(Global::player->getMoney(), m_money + 10000);
    }

    static constexpr int ownPiece = 40121;
    std::int64_t m_money = 0;
};

INSTANTIATE_TEST_SUITE_P(Designs, WorkshopTutorialTest, testing::Values(960, 1136));

} // namespace

TEST_P(WorkshopTutorialTest, EachStepCanBeDoneOnceAndWhatWasLentGoesBack)
{
    // A tutorial that waits in vain for its next button begins anew, and lends all once more.
    auto lendsOnce = [this](const std::string& step) { EXPECT_LT(Global::player->getMoney(), m_money + 1500000) << step; };
    EXPECT_EQ(play(isOver, lendsOnce), stepsFrom("equipmentEvent_1"));
    expectOwnThings();
}

TEST_P(WorkshopTutorialTest, ALineThatIsCutAtAnyStepLendsAllAnew)
{
    // The steps aren't compared here: with each cut the lesson begins anew, so they may come more
    // than once.
    play(isOver, [this](const std::string&) { pressBackAndCutLine(); });
    expectOwnThings();
}

TEST_P(WorkshopTutorialTest, ExperienceThatComesMeanwhileSetsNobodyBack)
{
    auto finishBuilding = [this](const std::string&) {
        // The server sends the player's own level and experience, which differ from what the
        // lesson shows. The steps still have to come once each and in order.
        editPlayer([](practice::PlayerState& player) { player.addExp(1); });
        hearNews();
    };
    EXPECT_EQ(play(isOver, finishBuilding), stepsFrom("equipmentEvent_1"));
    expectOwnThings();
}

TEST_P(WorkshopTutorialTest, ItCanBeLeft)
{
    play(isOver, [this](const std::string& step) {
        if (step != "equipmentEvent_5")
            return;
        ASSERT_TRUE(leaveGuide());
        waitAMoment();
        tapOn("Confirm");
    });
    expectOwnThings();
}

// After a login that doesn't just restore a lost connection, the player stands on the main screen, where no step can be
// done.
TEST_P(WorkshopTutorialTest, ANewMainScreenIsFreeAndTheWorkshopLeadsOnLater)
{
    waitAMoment();
    ASSERT_TRUE(GuideLayer::isOnStage());
    logIn();
    expectFreedom();
    // Over, but not finished: the lesson has stopped leading and given back what it lent, yet it
    // starts from its first step at the next visit.
    EXPECT_TRUE(isOver());
    EXPECT_FALSE(EquipmentManager::isFinish());
    EXPECT_EQ(Global::player->getAllEquipArray().size(), 1u);
    EquipmentManager::openWorkshop();
    EXPECT_EQ(play(isOver), stepsFrom("equipmentEvent_1"));
    expectOwnThings();
}

namespace {

class LottoTutorialTest : public TutorialTest {
protected:
    LottoTutorialTest()
    {
        editPlayer([](practice::PlayerState& player) { player.level = 5; });
        resumeAt(practice::PlayerState::tutorialEnd);
        openLotto();
    }
    void openLotto()
    {
        openScreen("MainScene");
        waitAMoment();
        // Fires the event that the main screen's lotto node listens to, so the lotto opens the way
        // it does for a player.
        fire(DailyLottoNode::eventOpen);
    }
};

INSTANTIATE_TEST_SUITE_P(Designs, LottoTutorialTest, testing::Values(960, 1136));

} // namespace

TEST_P(LottoTutorialTest, LeadsThroughTheFreeDrawOnce)
{
    // Checked at each step: the lotto's own hint must not be shown while the guide is speaking.
    auto speaksAlone = [this](const std::string&) { EXPECT_THAT(texts(), testing::Not(testing::Contains("Open one of the nine boxes!"))); };
    EXPECT_EQ(play(LottoManager::isFinish, speaksAlone), stepsFrom("lotto_1"));
    expectFreedom();
    EXPECT_FALSE(LottoHandler::isWaiting(LottoHandler::Low));
    comeAgain();
    // The second visit, after a new start, must not be led, so the end of the lesson has been
    // stored.
    openLotto();
    waitAMoment();
    EXPECT_FALSE(GuideLayer::isOnStage());
}

TEST_P(LottoTutorialTest, GoesOnWhereThePlayerLeftIt)
{
    play(LottoManager::isFinish, [this](const std::string& step) {
        if (step == "lotto_5") // the player has picked his box, and the next draw isn't free
            return;
        comeAgain();
        openLotto();
    });
    expectFreedom();
    // The lesson was broken off at nearly each step, but only one free draw may have been used.
    EXPECT_EQ(Global::player->getFreeLottoCount(), 1);
}

TEST_P(LottoTutorialTest, GoesOnWithTheBoxesWhereTheAnswerToTheDrawIsLost)
{
    const Steps steps = play(LottoManager::isFinish, [this](const std::string& step) {
        if (step == "lotto_2")
            loseTheAnswer([] { followGuide(); }, ServerPort::player);
    });
    // The server has made the draw, though its answer was lost. The guide has to go on with the
    // boxes instead of asking for another draw.
    EXPECT_THAT(steps, testing::Contains("lotto_4"));
}

TEST_P(LottoTutorialTest, LeavesADrawThatWasMadeOnAnotherDevice)
{
    ASSERT_TRUE(runUntil([] { return waitingGuideStep() == "lotto_1"; }));
    logInAnew([this] {
        // The edit comes before the connections are dropped, so the game hears of the used draw
        // only through the new login.
        editPlayer([](practice::PlayerState& player) { player.part<practice::WelfareState>().freeDraws = 1; });
        game.server.dropConnections();
    });
    EXPECT_FALSE(LottoManager::isLeading());
    EXPECT_FALSE(GuideLayer::isOnStage());
}

TEST_P(LottoTutorialTest, ComesAnotherTimeWhereNoDrawIsFree)
{
    // Ends the running lesson, so that the next visit has to decide anew whether to begin one.
    LottoManager::leave();
    editPlayer([](practice::PlayerState& player) { player.part<practice::WelfareState>().freeDraws = 1; });
    comeAgain();
    openLotto();
    waitAMoment();
    EXPECT_FALSE(GuideLayer::isOnStage());
    // Still unfinished, so the lesson can begin on a visit when a draw is free again.
    EXPECT_FALSE(LottoManager::isFinish());
}

namespace {

class OfficersTutorialTest : public TutorialTest {
protected:
    OfficersTutorialTest()
    {
        editPlayer([](practice::PlayerState& player) { player.level = 10; });
        resumeAt(practice::PlayerState::tutorialEnd);
        enter();
    }
    // The way to the college starts at the main screen, as after each new login, so a test that
    // comes again has to call this too.
    void enter()
    {
        openScreen("MainScene");
        waitAMoment();
        openScreen("OfficerCollegeScene");
    }
    // Both are needed: the guide may count as done while its last layer is still on the stage.
    static bool isOver() { return OfficerSystemGuideManager::checkGuide() && !GuideLayer::isOnStage(); }

    void expectAdaInTheFleet()
    {
        expectFreedom();
        const OfficerSystem::Officers& fleet = OfficerSystem::instance().getTheOfficersInUseArray();
        ASSERT_EQ(fleet.size(), 1u);
        EXPECT_EQ(fleet.front()->getTheSid(), 60001);
        // A level above 1 shows that the training was carried out as well as the placing.
        EXPECT_GT(fleet.front()->getLevel(), 1);
    }
};

INSTANTIATE_TEST_SUITE_P(Designs, OfficersTutorialTest, testing::Values(960, 1136));

} // namespace

TEST_P(OfficersTutorialTest, TheFirstOfficerIsFoundPlacedAndTrained)
{
    EXPECT_EQ(play(isOver), stepsFrom("guide_201"));
    expectAdaInTheFleet();
    expectSameAfterNewLogin();
    // The login before this kept the game running. This one starts it anew, so the officer has to
    // come from the server alone.
    comeAgain();
    enter();
    waitAMoment();
    expectAdaInTheFleet();
}

TEST_P(OfficersTutorialTest, WhoComesAgainGoesOnWhereHeWas)
{
    play(isOver, [this](const std::string&) {
        comeAgain();
        enter();
    });
    expectAdaInTheFleet();
}

TEST_P(OfficersTutorialTest, ALineThatIsCutAtAnyStepChangesNothing)
{
    play(isOver, [this](const std::string&) { pressBackAndCutLine(); });
    expectAdaInTheFleet();
}

// If the server has been restarted, a new login also drops the tutorials' steps, which the game then reads anew
// from their file.
TEST_P(OfficersTutorialTest, AfterAServersRestartItGoesBackButNeverAhead)
{
    Steps steps = play(isOver, [this](const std::string& step) {
        if (step != "guide_211")
            return;
        director.getKeyDispatcher().back();
        pass(1);
        // Stands for the restart: the steps are dropped while guide_211 is waiting. The full
        // chain, each step once, is still expected.
        GuideDriver::clearXml();
    });
    EXPECT_EQ(steps, stepsFrom("guide_201"));
    expectAdaInTheFleet();
}

TEST_P(OfficersTutorialTest, ItCanBeLeft)
{
    Steps steps = play(isOver, [this](const std::string& step) {
        if (step != "guide_202")
            return;
        ASSERT_TRUE(leaveGuide());
        waitAMoment();
        tapOn("Confirm");
    });
    // guide_201 is followed before he leaves at guide_202, and after that only the closing step of
    // the chain may come.
    EXPECT_EQ(steps, (Steps { "guide_201", stepsFrom("guide_201").back() }));
    waitAMoment(); // the server hears that the tutorial is over
    comeAgain();
    enter();
    expectFreedom();
}

TEST_P(OfficersTutorialTest, WhoHasLeftItWithoutAnAnswerIsLedNoFurther)
{
    ASSERT_TRUE(runUntil([] { return !waitingGuideStep().empty(); }));
    ASSERT_TRUE(leaveGuide());
    waitAMoment();
    // This lesson's end is reported through the officers' port, unlike that of the first tutorial,
    // so the answer has to be lost there.
    loseTheAnswer([this] { tapOn("Confirm"); }, ServerPort::officer);
    EXPECT_EQ(play(isOver), Steps { stepsFrom("guide_201").back() });
}
