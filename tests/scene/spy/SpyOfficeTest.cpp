/*
 * Plays the spy office through its screens: the two tutorials, training, skills, equipment, duels,
 * healing and visits to other ports. State is prepared on the practice server and fetched by a new
 * login or by hearNews, then the tests tap as a player would and read the result from spySystem.
 * Many of them disturb the exchange on purpose, with lost or refused answers, hasty second taps or
 * a screen that is closed too early. What was paid and gained must be right in spite of it, and
 * some tests compare it again after a new login.
 */
#include "client/ClientHelpers.h"
#include "common/ServerPort.h"
#include "dialogs/AnimationLayer.h"
#include "game/chat/MessagePort.h"
#include "game/core/Openable.h"
#include "game/guide/GuideDriver.h"
#include "game/map/TargetInfo.h"
#include "game/spy/SpyHandler.h"
#include "game/spy/spySystem.h"
#include "scene/chat/MessageLinks.h"
#include "scene/map/CityInfoScene.h"
#include "scene/spy/SpyOrder.h"
#include "server/PlayerState.h"
#include "server/spies/SpiesState.h"
#include "stage/AskAndLeave.h"
#include "stage/Belongings.h"
#include "stage/CutLine.h"
#include "stage/GuidePlayer.h"
#include "stage/PlayerStage.h"
#include "ui/GuideLayer.h"

using namespace engine;
using practice::PlayerState;
using testing::Contains;
using testing::Not;

namespace {

// The sid that spy() looks up unless told otherwise.
constexpr int first = 101;
constexpr int courseEnd = 21; // last step of the first tutorial
constexpr int trainingEnd = 30;

class SpyOfficeTest : public PlayerStage {
protected:
    static spySystem& spies() { return spySystem::instance(); }
    // Dereferences what the lookup returns, so the spy must be hired already. The tests call it
    // anew instead of keeping the reference, since a login reads the spies again.
    static spyInfo& spy(int sid = first) { return *spies().getOneSpyBySid(sid); }
    // Does what the tutorial asks, step by step, until the guide step reaches end or the lesson
    // upTo is waiting. That lesson is left undone, so the caller can disturb it. Without upTo,
    // running out of patience reports nothing here, which is why callers check getGuideStep
    // afterwards.
    void followLessons(int end, const std::string& upTo = "")
    {
        constexpr int patience = 120;
        for (int i = 0; i < patience && spies().getGuideStep() < end; ++i) {
            if (!upTo.empty() && waitingGuideStep() == upTo)
                return;
            followGuide();
            pass(0.5f);
            hearNews();
        }
        // Reached when the loop ends by itself. If a lesson was named, it should have returned
        // above.
        EXPECT_EQ(upTo, "") << "never came";
    }
    // Taps the button that the map shows for another player's port, to choose a spy who goes there.
    void sendSpyTo(const Ref<TargetInfo>& target)
    {
        auto place = CityInfoScene::create();
        place->setTargetInfo(target);
        place->show();
        pass(1);
        tapOn(Global::translate("spy_dispatch_spy"));
    }
};

} // namespace

TEST_F(SpyOfficeTest, TheFirstSpyIsLedOnPatrol)
{
    logIn("captain", PlayerState::captain);
    open("spyMainScene");
    for (const char* lesson : { "spyguide_1", "spyguide_4" }) {
        followLessons(courseEnd, lesson);
        // The lesson is carried out, but the answer is lost. The guide has to go on from there
        // without paying or hiring a second time.
        loseTheAnswer([] { followGuide(); }, ServerPort::spy);
    }
    followLessons(courseEnd, "spyguide_6");
    logInAnew(); // in the middle of a lesson
    // An empty scene removes the old office, so that the lessons must be taken up from the saved
    // step and not from a screen still open.
    director.replaceScene(Scene::create());
    open("spyMainScene");
    followLessons(courseEnd, "spyguide_13");
    loseTheAnswer([] { followGuide(); }, ServerPort::spy);
    followLessons(courseEnd);
    EXPECT_EQ(spies().getGuideStep(), courseEnd);
    EXPECT_EQ(spy().getRank(), 2);
    EXPECT_EQ(spy().getWorkState(), spyInfo::SPY_STATE_PATROLLING);
    // Each piece must stand at level 1: a repeated upgrade after a lost answer would show as 2.
    for (const auto& piece : spy().getTheEquipmentArray())
        EXPECT_EQ(piece->getLevel(), 1) << piece->getSid();

    expectSameAfterNewLogin();
    director.replaceScene(Scene::create());
    open("spyMainScene");
    EXPECT_EQ(waitingGuideStep(), "") << "once is enough";
}

TEST_F(SpyOfficeTest, TrainingIsShownOnceItCanBegin)
{
    logIn("captain", PlayerState::captain);
    game.server.edit("captain", [](PlayerState& captain) {
        practice::SpyState& hired = captain.part<practice::SpiesState>().hire(first, captain.id, client::currentTimeSeconds());
        hired.rank = 3;
        hired.level = 12;
        hired.work = practice::SpyState::SPY_STATE_PATROLLING; // the first tutorial ends with a patrol
        hired.skills.push_back({ practice::SpyState::Patrol });
        // With the first tutorial marked as done, opening the office can begin the second.
        captain.part<practice::SpiesState>().guideStep = courseEnd;
    });
    logInAnew();
    open("spyMainScene");
    followLessons(trainingEnd, "spyTrainguide_27");
    // Set just before the lesson is played, so that the single refusal strikes this request and no
    // earlier one.
    game.server.misbehave(practice::Fault::Refuse, 1, ServerPort::spy);
    followGuide();
    settle();
    tapOn(Global::translate("confirm")); // closes the dialog that tells of the refusal
    pass(5);
    EXPECT_EQ(waitingGuideStep(), "spyTrainguide_26") << "it asks for the same training again";
    // Goes through the repeated lesson as well. The one entry in getTrained below shows that the
    // refused attempt did not count.
    followLessons(trainingEnd);
    EXPECT_EQ(spies().getGuideStep(), trainingEnd);
    EXPECT_EQ(spy().getTrained().size(), 1u);
}

// Two orders belong to the first training. While the line is cut, it keeps a single one.
TEST_F(SpyOfficeTest, OnlyTheFirstTrainingAsksThoughTheLineWasCut)
{
    logIn("admiral", PlayerState::veteran);
    game.server.edit("admiral", [](PlayerState& admiral) {
        // The veteran starts out trained. Both the flag and the spy's own list have to be reset
        // for the next training to be the first.
        admiral.part<practice::SpiesState>().hasTrained = false;
        admiral.part<practice::SpiesState>().hired.front().trained.clear();
    });
    logInAnew();
    ASSERT_FALSE(spies().getFirstTrain());
    // The steps given here cut the line and order the training while it is down, so the order has
    // to wait for the connection to return.
    logInAnew([this] {
        cutLine();
        openScreen("SpyTrainPromptDialog", make<SpyOrder>(spy().getTheId(), 1001).get());
        pass(0.5f);
        tapOn("#spy_train_sure");
    });
    hearNews();
    // One training must survive the cut, and the next login must show that the first training is
    // over.
    EXPECT_EQ(spy().getTrained().size(), 1u);
    logInAnew();
    EXPECT_TRUE(spies().getFirstTrain());
}

TEST_F(SpyOfficeTest, WhoSkipsTheLessonsIsLeftAlone)
{
    logIn("captain", PlayerState::captain);
    open("spyMainScene");
    // The first round is refused by the server and must lead back to the first lesson. The second
    // is accepted and ends the tutorial.
    for (bool isRefused : { true, false }) {
        ASSERT_TRUE(leaveGuide());
        settle();
        if (isRefused)
            game.server.misbehave(practice::Fault::Refuse, 1, ServerPort::spy);
        choose(Global::translate("confirm"));
        // After an accepted skip there is no dialog of refusal to close.
        if (!isRefused)
            break;
        tapOn(Global::translate("confirm")); // closes the dialog that tells of the refusal
        pass(2);
        EXPECT_EQ(waitingGuideStep(), "spyguide_1") << "the server still takes him for a beginner";
    }
    EXPECT_EQ(spies().getGuideStep(), courseEnd);
    EXPECT_EQ(waitingGuideStep(), "");
    // Skipping the lessons leaves the office usable: the first spy can still be hired by hand.
    choose("Hire");
    EXPECT_TRUE(spies().hasSpy());
}

TEST_F(SpyOfficeTest, WhoSkipsTheLessonsWithoutAnAnswerIsLeftAloneToo)
{
    logIn("captain", PlayerState::captain);
    open("spyMainScene");
    ASSERT_TRUE(leaveGuide());
    settle();
    // The skip reaches the server but its answer doesn't come back. The guide must leave the stage
    // anyway, or it would keep the player from the screen.
    loseTheAnswer([this] { tapOn("Confirm"); }, ServerPort::spy);
    EXPECT_FALSE(GuideLayer::isOnStage());
}

// Code 1 passes a step over if the spy has the highest level of his rank, and always in the second tutorial; code 100 never does.
TEST_F(SpyOfficeTest, ALessonIsPassedOverByItsCode)
{
    logIn("captain", PlayerState::captain);
    // At step 2 the spy has rank 1 and level 2, which isn't the highest, so code 1 still shows the
    // lesson. In the second tutorial the same code passes it over, while "1:100" keeps it.
    const struct {
        int guideStep;
        const char* lesson;
        const char* code;
        bool isPassedOver;
    } cases[] = {
        { 2, "spyguide_2", "1", false },
        { 2, "spyguide_2", "100", false },
        { 2, "spyguide_2", "3,1", true },
        { courseEnd, "spyTrainguide_24", "1", true },
        { courseEnd, "spyTrainguide_24", "1:100", false },
    };
    for (const auto& [guideStep, lesson, code, isPassedOver] : cases) {
        game.server.edit("captain", [step = guideStep](PlayerState& captain) {
            // Each case hires its spy afresh, so that rank and level don't carry over from the
            // case before.
            captain.part<practice::SpiesState>().hired.clear();
            practice::SpyState& hired = captain.part<practice::SpiesState>().hire(first, captain.id, client::currentTimeSeconds());
            hired.rank = step < courseEnd ? 1 : 3;
            hired.level = 2;
            captain.part<practice::SpiesState>().guideStep = step;
        });
        logInAnew();
        director.replaceScene(Scene::create());
        auto* step = GuideDriver::stepNamed(lesson);
        // The step is shared by whatever uses the guide. Its own key point is kept and put back
        // after the check, or later tutorials would follow the test's code.
        const std::string before = step->getKeyPoint();
        step->setKeyPoint(code);
        open("spyMainScene");
        pass(2);
        // Passed over means that another lesson, or none, is waiting after two seconds.
        EXPECT_EQ(waitingGuideStep() != lesson, isPassedOver) << lesson << " " << code;
        step->setKeyPoint(before);
    }
}

TEST_F(SpyOfficeTest, AHastyTapPaysOnce)
{
    logIn("admiral", PlayerState::veteran);
    open("SpyPromptDialog", make<SpyOrder>(spy().getTheId(), spySkill::Assault).get());
    const int gems = player().getGemNum();
    const int price = spy().getSkillBySid(spySkill::Assault)->getPrice();
    tapOn("Begin");
    // The first tap may already have closed the dialog. Value tells whether the button is there
    // without failing the test, so the second tap is made only if it can be.
    if (std::vector<std::string> left = texts(); testing::Value(left, Contains("Begin")))
        tapOn("Begin");
    settle();
    // One price is gone, whether or not there was a second tap.
    EXPECT_EQ(player().getGemNum(), gems - price);
    EXPECT_TRUE(spy().getSkillBySid(spySkill::Assault)->isWorking());

    open("SpyPrecisePositionScene", make<SpyOrder>(spy(first + 1).getTheId(), spySkill::Pinpoint).get());
    choose("Search"); // without a name
    EXPECT_EQ(player().getGemNum(), gems - price) << "nobody has been found";
    choose("Confirm");

    constexpr int violet = 4;
    open("spyChangeSkillScene", make<SpyOrder>(spy().getTheId(), violet).get());
    tapOn("Change");
    hearNews();
    // Kept after the first change has arrived. The second tap must leave this skill in place and
    // cost nothing.
    const int sid = spy().getSkillByQuality(violet)->getSid();
    tapOn("Change"); // too early for the player to have read which skill is new
    settle();
    EXPECT_EQ(spy().getSkillByQuality(violet)->getSid(), sid);
    // Counts from the start: the price of the assault and that of a single change, with nothing
    // for the empty search.
    EXPECT_EQ(player().getGemNum(), gems - price - spies().getChangePrice(violet));

    // Sums the levels of the whole equipment, so the test needn't know which piece the screen
    // upgrades.
    const auto levels = [] {
        int sum = 0;
        for (const auto& piece : spy().getTheEquipmentArray())
            sum += piece->getLevel();
        return sum;
    };
    const int before = levels();
    open("spyEquipmentScene", make<Integer>(spy().getTheId()).get());
    tapOn("Upgrade");
    // Hears the answer without drawing frames, since on a busy machine these could part the two taps.
    ASSERT_TRUE(pumpUntil([&] { return levels() > before && !AnimationLayer::instance()->isVisible(); }));
    pass(0.1f);
    tapOn("Upgrade");
    settle();
    // The second tap follows a tenth of a second later and must not buy another level.
    EXPECT_EQ(levels(), before + 1);
}

TEST_F(SpyOfficeTest, WhatIsStillOfUseIsntGivenUpWithoutAQuestion)
{
    constexpr int red = 6;
    logIn("admiral", PlayerState::veteran);
    // Two reasons to ask: a skill whose time is still running, and one that has ended but whose
    // discovered islands would be lost.
    const struct {
        int skill;
        int secondsLeft;
        std::vector<int> islands;
        const char* question;
    } cases[] = {
        { spySkill::Suitcase, 3600, {}, "This skill is still at work. If you change it, it stops at once." },
        { spySkill::Assault, 0, { 1 }, "If you change this skill, the islands that it has found are gone." },
    };
    for (const auto& [skill, secondsLeft, islands, question] : cases) {
        game.server.edit("admiral", [&, skill = skill, left = secondsLeft, &islands = islands](PlayerState& admiral) {
            practice::SpyState& hired = admiral.part<practice::SpiesState>().hired.front();
            // Replaces the last skill. An end of 0 means that it isn't at work; otherwise it ends
            // at the player's clock plus the seconds left, here 3600.
            hired.skills.back() = { skill, left ? admiral.clock + left : 0 };
            hired.assault = { .islands = islands };
        });
        logInAnew();
        open("spyChangeSkillScene", make<SpyOrder>(spy().getTheId(), red).get());
        tapOn("Change");
        EXPECT_TRUE(waitFor(question));
        settle();
        // The question alone changes nothing. The skill goes once the player has confirmed.
        EXPECT_TRUE(spy().getSkillBySid(skill));
        choose("Confirm");
        EXPECT_FALSE(spy().getSkillBySid(skill));
        director.replaceScene(Scene::create());
    }
}

// The player presses the back key so soon that the answer finds the screen closed.
TEST_F(SpyOfficeTest, WhatIsPaidForComesThoughThePlayerHasLeft)
{
    logIn("admiral", PlayerState::veteran);
    const int id = spy().getTheId();
    // The references keep each parameter alive for the whole loop, as the screens are handed plain
    // pointers.
    const struct {
        const char* screen;
        Ref<Object> parameter;
        const char* button;
    } purchases[] = {
        { "spyEquipmentScene", make<Integer>(id), "Upgrade" },
        { "spyInfoDetailScene", make<Integer>(id), "Study" },
        { "SpyPromptDialog", make<SpyOrder>(id, 401), "Begin" },
        { "SpyPromptDialog", make<SpyOrder>(id, spySkill::Assault), "Begin" },
        { "spyChangeSkillScene", make<SpyOrder>(id, 4), "Change" },
    };
    for (const auto& [screen, parameter, button] : purchases) {
        SCOPED_TRACE(screen);
        // Taken before the purchase and compared after it. A difference shows that the answer took
        // effect though its screen was gone, and the login at the end shows that client and server
        // agree on it.
        Belongings before = belongingsOf(player());
        open(screen, parameter.get());
        askAndLeave(game.server, [&, button = button] { tapOn(button); });
        settle();
        EXPECT_NE(differences(before, belongingsOf(player())), "");
        // The late answer must not bring the closed screen back.
        EXPECT_THAT(texts(), Not(Contains(button)));
        expectSameAfterNewLogin();
    }
}

TEST_F(SpyOfficeTest, AFullArchiveBringsTheGearThatItsTextsName)
{
    constexpr int gear = 2061;
    logIn("admiral", PlayerState::veteran);
    // The archive is released when it is full, so the energy is set to its maximum.
    game.server.edit("admiral", [](PlayerState& admiral) { admiral.part<practice::SpiesState>().energy = spySystem::spyMaxEnergy; });
    const int before = player().getPropNum(gear);
    make<SpyHandler>()->releaseEnergy();
    settle();
    // The gain is measured, not written here, so texts and server data can't drift apart
    // unnoticed. The leading blank matters: without it "5 spy gear" would also be found in "15 spy
    // gear".
    const std::string gain = " " + std::to_string(player().getPropNum(gear) - before) + " spy gear";
    for (const char* key : { "spy_information_tips1", "spy_energy_succes" })
        EXPECT_THAT(Global::translate(key), testing::HasSubstr(gain));
}

TEST_F(SpyOfficeTest, WoundsHealInSight)
{
    logIn("admiral", PlayerState::veteran);
    game.server.edit("admiral", [](PlayerState& admiral) { admiral.part<practice::SpiesState>().hired.front().hp = 100; });
    open("spyMainScene");
    choose("Mr. Grey");
    // The label shows the spy's HP within half a second.
    auto isShown
        = [&] { return testing::Value(texts(), Contains(formatText("%d%%", spy().getCurHP() * 100 / spy().getHpWithSkillBuff()))); };
    EXPECT_TRUE(runUntil(isShown));
    const int wounded = spy().getCurHP();
    // The clock counts in milliseconds, so the spy heals for 30 seconds without the test waiting
    // that long.
    client::advanceClock(30'000);
    settle();
    EXPECT_GT(spy().getCurHP(), wounded);
    EXPECT_TRUE(runUntil(isShown));
}

TEST_F(SpyOfficeTest, AWholeSpyWhoIsAwayIsRefusedHisPatrol)
{
    logIn("admiral", PlayerState::veteran);
    // Client and server are given the same state. The refusal is then about the spy being away,
    // not about a difference between the two.
    spy().setWorkState(spyInfo::SPY_STATE_AT_TARGET);
    game.server.edit("admiral",
        [](PlayerState& admiral) { admiral.part<practice::SpiesState>().hired.front().work = practice::SpyState::SPY_STATE_AT_TARGET; });
    open("spyMainScene");
    choose("Mr. Grey");
    tapOn("Patrol");
    EXPECT_TRUE(waitFor("Your spy isn't ready for that."));
}

TEST_F(SpyOfficeTest, ADuelIsReadShownAndForgotten)
{
    logIn("admiral", PlayerState::veteran);
    make<SpyHandler>()->useSpyOneSkill(spy().getTheId(), spySkill::Patrol);
    hearNews();
    // A minute on patrol is enough for a duel, whose report then waits to be read.
    client::advanceClock(60'000);
    settle();
    ASSERT_TRUE(spy().getIsHaveNewReport());
    make<SpyHandler>()->requestFightReportList(spy().getTheId());
    settle();
    EXPECT_THAT(texts(), Contains("Spies' duel: defence"));
    // Fetching the list counts as reading and takes the mark of new reports away.
    EXPECT_FALSE(spy().getIsHaveNewReport());
    constexpr Point read { 470, 700 };
    tap(read);
    settle();
    EXPECT_THAT(texts(), Contains("The duel"));
    // Shared before it is deleted, because the link in the chat must still open the duel
    // afterwards.
    tapOn("Share");
    pass(1);
    tapOn("World");
    ASSERT_TRUE(runUntil([] { return !MessagePort::getWorldMessageArray().empty(); }));
    settle();
    choose("Delete");
    EXPECT_THAT(texts(), Contains("No duels yet"));

    auto openReport = [] { MessageLinks::open(MessagePort::getWorldMessageArray().back()); };
    open("MessageScene");
    // The player leaves the chat before the answer comes, so the report must not open over another
    // screen. Asked again, without leaving, it does.
    askAndLeave(game.server, openReport);
    settle();
    EXPECT_THAT(texts(), Not(Contains("Winner"))) << "he has left the chat";
    openReport();
    settle();
    EXPECT_THAT(texts(), Contains("Winner"));
}

TEST_F(SpyOfficeTest, DamageShowsUntilItIsOver)
{
    logIn("captain", PlayerState::captain);
    game.server.edit("captain", [](PlayerState& captain) {
        captain.services[2031] = client::currentTimeSeconds() + 100;
        // The flag makes the server announce the change, so hearNews fetches the damage without a
        // new login.
        captain.news.services = true;
    });
    hearNews();
    open("debuffLayer");
    EXPECT_THAT(texts(), Contains("Sabotage"));
    // The damage lasts 100 seconds. After 110 the open layer must have dropped it without being
    // told by the server.
    client::advanceClock(110'000);
    settle();
    EXPECT_THAT(texts(), Not(Contains("Sabotage")));
}

TEST_F(SpyOfficeTest, AnIslandWithoutAPortSaysWhyNoSpyGoesThere)
{
    // Nobody has called setIsPlayer here, and that makes the difference to the neighbour in the
    // next test.
    auto target = make<TargetInfo>();
    target->setName("Oil Island");
    sendSpyTo(target);
    EXPECT_TRUE(waitFor("Spies only visit other players' ports."));
}

TEST_F(SpyOfficeTest, ASpyVisitsANeighbourAndComesHome)
{
    game.server.addAccount("captain", "captain", { "Captain Young" }, &PlayerState::captain);
    auto neighbour = make<TargetInfo>();
    // The port's place on the map is given by the server, so it is read from the captain's state
    // before the admiral logs in.
    game.server.edit("captain", [&](PlayerState& captain) { neighbour->setIndex(captain.cell); });
    logIn("admiral", PlayerState::veteran);
    neighbour->setIsPlayer(true);
    neighbour->setName("Captain Young");
    sendSpyTo(neighbour);
    pass(1);
    tapOn("Mr. Grey");
    pass(1);
    choose("Send out");
    // Moves the clock to one second after the arrival: with 600 seconds to go, by 601,000
    // milliseconds. The LL keeps the product from overflowing an int on long journeys.
    client::advanceClock(1000LL * (spy().getWorkTime() - client::currentTimeSeconds() + 1));
    settle();
    open("spyMainScene");
    choose("Look around");
    constexpr Point face { 574, 730 }, torpedo { 466, 730 }, home { 370, 730 };
    // A tap on the spy's face opens the actions around it. They need a second to appear before one
    // of them can be tapped.
    auto pick = [&](Point what) {
        tap(face);
        pass(1);
        tap(what);
        settle();
    };
    pick(torpedo);
    choose("Begin");
    EXPECT_TRUE(spy().getSkillBySid(spySkill::Torpedo)->isWorking());
    pick(home);
    EXPECT_EQ(spy().getWorkState(), spyInfo::SPY_STATE_AT_TARGET) << "first the player is asked";
    choose(Global::translate("confirm"));
    EXPECT_EQ(spy().getWorkState(), spyInfo::SPY_STATE_RETURNING);
    // Calling the spy home also ends the torpedo skill that was started at the port.
    EXPECT_FALSE(spy().getSkillBySid(spySkill::Torpedo)->isWorking());
    EXPECT_THAT(texts(), Not(Contains("Return"))) << "nobody is there any more";
}
