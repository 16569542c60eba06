/*
 * Plays the pages for tasks, orders of the day and achievements against a practice server, and
 * checks what the player then sees and owns. A test opens a page or calls a handler, lets game
 * time go by with pass(), runUntil() or waitFor(), and then reads the texts on the screen or the
 * Player that the server's answers have changed. Where a test needs a special start, it edits the
 * server's record of "anna" and brings the change to the game with logInAnew() or hearNews().
 * Other tests hand a sid to TaskManager::jumpScene() and check which screen it leads to.
 */
#include "scene/task/TaskScene.h"
#include "common/ClientPort.h"
#include "common/TaskSid.h"
#include "dialogs/OnTop.h"
#include "engine/draw/Sprite.h"
#include "game/building/BuildHandler.h"
#include "game/guide/GuideTarget.h"
#include "game/main/MainRequests.h"
#include "game/main/PromptHandle.h"
#include "game/task/TaskHandler.h"
#include "sample/Factories.h"
#include "sample/building/Building.h"
#include "sample/island/Island.h"
#include "sample/role/Player.h"
#include "sample/task/Achievement.h"
#include "sample/task/AchievementScore.h"
#include "sample/task/Task.h"
#include "scene/task/GatedWays.h"
#include "scene/task/TaskManager.h"
#include "server/PlayerState.h"
#include "server/tasks/TasksState.h"
#include "stage/PlayerStage.h"

using engine::make;
using engine::Ref;
using testing::AllOf;
using testing::Contains;
using testing::Not;

namespace {

constexpr int mainQuest = 6;

class TaskSceneTest : public PlayerStage {
protected:
    void openPage(TaskScene::Page page)
    {
        auto which = make<engine::Integer>(page);
        openScreen("TaskScene", which.get());
        // The new screen needs some game time before texts() and tapOn() can find anything on it.
        pass(1);
    }
    // The sid of the main quest; 0 between two quests
    static int quest()
    {
        auto quests = player().getTaskByType(mainQuest);
        return quests.empty() ? 0 : quests.front()->getSid();
    }
    // Fetched anew at each call, so a condition in runUntil() looks at the present set and not at
    // one kept from before the server's answer.
    static CombinationTask& orders() { return *TaskHandler::getDailySet(); }
    static int countToday() { return player().getCombTaskMark(TaskSid::dailySet); }
};

} // namespace

TEST_F(TaskSceneTest, AFinishedQuestIsClaimedOnceAndTheNextOneComes)
{
    openPage(TaskScene::Tasks);
    int before = quest();
    std::int64_t metal = player().getMetal();
    // The same quest is handed in twice before any answer has come, so the second request reaches
    // a server that may already have paid for the first.
    make<TaskHandler>()->complete(before);
    make<TaskHandler>()->complete(before);
    // A sid of 0 would only mean that the old quest has gone, so the condition waits for another
    // sid as well as for the metal.
    ASSERT_TRUE(runUntil([&] { return quest() != 0 && quest() != before && player().getMetal() > metal; }));
    int next = quest();
    std::int64_t rewarded = player().getMetal();
    logInAnew();
    EXPECT_EQ(quest(), next);
    // The metal may grow a little meanwhile, but not by a second reward. With 1000 before the
    // claim and 1500 after it, a total of 2000 or more after the login would fail.
    EXPECT_LT(player().getMetal() - rewarded, rewarded - metal);
}

TEST_F(TaskSceneTest, WhoHasFinishedAllQuestsIsToldSo)
{
    const std::string done = "You have finished all quests.";
    openPage(TaskScene::Tasks);
    // Makes sure that the line isn't there from the start, or finding it later would prove
    // nothing.
    EXPECT_THAT(texts(), Not(Contains(done)));
    // Empties only the list in the game; the page is then opened again to be built from it.
    player().getTask().clear();
    openPage(TaskScene::Tasks);
    EXPECT_THAT(texts(), Contains(done));
}

TEST_F(TaskSceneTest, EachMainQuestLeadsToWhereItIsDone)
{
    constexpr int first = 40001, last = 49999;
    int count = 0;
    // The sids have gaps. getSample() gives null for those without a task, and the loop passes
    // over them.
    for (int sid = first; sid <= last; ++sid)
        if (const auto* task = TaskFactory::instance()->getSample<Task>(sid)) {
            ++count;
            EXPECT_TRUE(task->getIsLink()) << Global::translate(task->getDescription());
        }
    // Without this, the test would also pass if no task at all were found in the range.
    EXPECT_GT(count, 30);
}

TEST_F(TaskSceneTest, ATaskForAMineThatIsMissingLeadsToAFreePlaceOnTheIsland)
{
    constexpr int oilWellTask = 20203;
    logIn("newcomer", practice::PlayerState::newcomer);
    ASSERT_TRUE(player().getIsland()->getBuildingByType(Building::Oil).empty());
    TaskManager::jumpScene(oilWellTask);
    // Counted before any time passes, so the jump itself has to fire the event, and exactly once.
    EXPECT_EQ(countEvents(MainRequests::eventIsland), 1);
    pass(1);
    EXPECT_THAT(texts(), Contains("Choose a mine"));
}

TEST_F(TaskSceneTest, AQuestForAMissingBuildingOfThePortLeadsThere)
{
    constexpr int researchCentre = 40801, researchSite = 2;
    logIn("newcomer", practice::PlayerState::newcomer);
    // The site has to be empty, or the jump would be about a building that already stands.
    ASSERT_FALSE(player().getIsland()->getBuildingByIndex(researchSite));
    TaskManager::jumpScene(researchCentre);
    EXPECT_EQ(countEvents(MainRequests::eventPort), 1);
    pass(1);
    EXPECT_THAT(texts(), Contains("Research Centre"));
}

TEST_F(TaskSceneTest, ATaskForARefitYardThatIsAShipyardNowLeadsToItsConversion)
{
    // Static, because the lambda below captures nothing and still has to use them. The converted
    // yard has a site number of its own, 12 + 40 = 52.
    static constexpr int refitYardTask = 21403, refitSite = 12, convertedSite = 52, shipyard = 6, refitYard = 14;
    game.server.edit("anna", [](practice::PlayerState& anna) {
        anna.buildings.erase(refitSite);
        // Type and level: the 3 comes back below as "Lv.3".
        anna.buildings[convertedSite] = { shipyard, 3 };
        anna.part<practice::TasksState>().tasks.clear();
    });
    logInAnew();
    TaskManager::jumpScene(refitYardTask);
    pass(1);
    EXPECT_THAT(texts(), AllOf(Contains("Shipyard(Lv.3)"), Contains("Convert"), Contains(Global::translate("refit_yard_converted"))));
    // The order names the present type and site first and the new type last. The game learns that
    // the task is done from the news, hence hearNews() before the check.
    make<BuildHandler>(shipyard, convertedSite)->covertBuild(refitYard);
    hearNews();
    ASSERT_TRUE(player().getTaskBySid(refitYardTask));
    EXPECT_TRUE(player().getTaskBySid(refitYardTask)->isFinish());
}

TEST_F(TaskSceneTest, AnOrderForItemsLeadsToThoseThatTheWorkshopMakes)
{
    static constexpr int threeItems = 51303, workshopSite = 5, workshop = 9;
    game.server.edit("anna", [](practice::PlayerState& anna) { anna.buildings[workshopSite] = { workshop, 3 }; });
    logInAnew();
    TaskManager::jumpScene(threeItems);
    pass(1);
    EXPECT_THAT(texts(), Contains("Skill Book"));
}

TEST_F(TaskSceneTest, AnOrderOfTheDayIsTakenGivenUpAndCarriedOutForGems)
{
    auto prompts = make<PromptHandle>();
    // Added by hand, and removed again before the new login, so that it hears events only while
    // this test takes and pays for orders.
    Global::globalListenerList->addListener(prompts.get());
    openPage(TaskScene::Daily);
    tapOn("Accept");
    ASSERT_TRUE(runUntil([] { return orders().getCurrentTask() != 0; }));
    // The order changes in the data first; the page gets this time to exchange its buttons.
    pass(0.5f);
    EXPECT_THAT(texts(), Not(Contains("Accept")));
    tapOn("Drop");
    ASSERT_TRUE(runUntil([] { return orders().getCurrentTask() == 0; }));
    pass(0.5f);
    tapOn("Accept");
    ASSERT_TRUE(runUntil([] { return orders().getCurrentTask() != 0; }));
    pass(0.5f);
    // Read only now, just before paying, so that nothing from the steps above counts as the price.
    std::int64_t gems = player().getGemNum();
    tapOn("For gems");
    pass(0.5f);
    tapOn("For gems"); // answers the question with yes
    ASSERT_TRUE(runUntil([&] { return countToday() == 1 && player().getGemNum() < gems; }));
    EXPECT_THAT(texts(), Contains("Your rewards"));
    Global::globalListenerList->removeListener(prompts.get());
    // The count has to come back from the server, which shows that the order wasn't only ticked
    // off in the game.
    logInAnew();
    EXPECT_EQ(countToday(), 1);
}

TEST_F(TaskSceneTest, AnOrderThatIsDoneWhileItsPriceIsReadCostsNoGems)
{
    openPage(TaskScene::Daily);
    for (bool isHeard : { true, false }) { // whether the news come before the answer
        // The second round goes on from the count that the first one left, so the test compares
        // with before + 1 and not with a fixed number.
        const int before = countToday();
        tapOn("Accept");
        ASSERT_TRUE(runUntil([] { return orders().getCurrentTask() != 0; }));
        pass(0.5f);
        tapOn("For gems");
        pass(0.5f);
        game.server.edit("anna", [isHeard](practice::PlayerState& anna) {
            anna.part<practice::TasksState>().daily.isFinished = true;
            // In the second round the order is finished on the server alone. The hearNews() below
            // then tells the game nothing of it, and the player answers a question that is out of
            // date.
            if (isHeard)
                anna.news.tasks.insert(TaskSid::dailySet);
        });
        hearNews();
        const std::int64_t gems = player().getGemNum();
        tapOn("For gems"); // answers the question with yes
        ASSERT_TRUE(runUntil([before] { return countToday() == before + 1; }));
        hearNews();
        // More gems are allowed, since a reward may bring some, but the price must not have been
        // taken.
        EXPECT_GE(player().getGemNum(), gems);
        pass(1);
    }
}

TEST_F(TaskSceneTest, NobodyLosesTheRewardOfAnOrderByOneTap)
{
    openPage(TaskScene::Daily);
    tapOn("Accept");
    ASSERT_TRUE(runUntil([] { return orders().getCurrentTask() != 0; }));
    game.server.edit("anna", [](practice::PlayerState& anna) {
        anna.part<practice::TasksState>().daily.isFinished = true;
        anna.news.tasks.insert(TaskSid::dailySet);
    });
    hearNews();
    tapOn("Drop");
    pass(1);
    EXPECT_THAT(texts(), Contains("You've carried this order out. Drop it, with its reward?"));
    // The tap has only raised the question; while it is unanswered, the order stays finished and
    // its reward can still be fetched.
    EXPECT_TRUE(orders().isFinish());
}

TEST_F(TaskSceneTest, WhoAcceptsAnOrderThatHasGoneIsToldSo)
{
    openPage(TaskScene::Daily);
    // The server takes the last order for her without telling the game. The game still holds the
    // old list, and its request for the first order comes too late.
    game.server.edit(
        "anna", [](practice::PlayerState& anna) { acceptOrder(anna, anna.part<practice::TasksState>().daily.orders.back().sid); });
    make<TaskHandler>()->accept(orders().getTasks().front()->getSid());
    EXPECT_TRUE(waitFor(Global::translate("orders_changed")));
}

TEST_F(TaskSceneTest, NewOrdersAreFreeOnceAndCostGemsThen)
{
    openPage(TaskScene::Daily);
    std::int64_t gems = player().getGemNum();
    tapOn("Renew: free");
    ASSERT_TRUE(waitFor("Here are your new orders."));
    EXPECT_EQ(player().getGemNum(), gems);
    pass(0.5f);
    tapOn("Renew");
    pass(0.5f);
    // The question is left unanswered, so this checks the price that is named and spends nothing.
    EXPECT_THAT(texts(), Contains("Renew your orders for 8 gems?"));
}

TEST_F(TaskSceneTest, AnAcceptedOrderIsDroppedForNewOnesOnlyAfterAQuestion)
{
    openPage(TaskScene::Daily);
    tapOn("Accept");
    ASSERT_TRUE(runUntil([] { return orders().getCurrentTask() != 0; }));
    pass(0.5f);
    tapOn("Renew: free");
    pass(0.5f);
    // The first tap must not drop the order yet; only "New orders", the answer to the question,
    // does.
    EXPECT_NE(orders().getCurrentTask(), 0);
    tapOn("New orders");
    ASSERT_TRUE(waitFor("Here are your new orders."));
    EXPECT_EQ(orders().getCurrentTask(), 0);
}

TEST_F(TaskSceneTest, AWayLeadsToItsPageAndChapter)
{
    constexpr int toBuildings = 50401;
    TaskManager::jumpScene(toBuildings);
    pass(1);
    EXPECT_THAT(texts(), Contains("Warehouse(Lv.3)"));
    constexpr int rift = 21; // a chapter far away on the chart
    auto chapter = make<engine::Integer>(rift);
    openScreen("StoryScene", chapter.get());
    pass(1);
    EXPECT_TRUE(GuideTarget::find("#chapter_" + std::to_string(rift)));
}

TEST_F(TaskSceneTest, TheRewardForLinkingTheAccountCanBeClaimed)
{
    constexpr int linkTheAccount = 10001;
    Ref<Task> task = TaskFactory::instance()->create<Task>(linkTheAccount);
    // The list and the test share one Task, so setFinish() below also changes the task that the
    // page reads. The server knows nothing of it.
    player().getTask().push_back(task);
    for (bool isFinished : { false, true }) {
        task->setFinish(isFinished);
        openPage(TaskScene::Tasks);
        // Matches() turns the matcher into a bool, so one line covers both rounds: the name has to
        // be absent while the task is unfinished, and present once it is finished.
        EXPECT_EQ(testing::Matches(Contains(Global::translate(task->getName())))(texts()), isFinished);
    }
}

TEST_F(TaskSceneTest, AnAchievementOfMillionsIsNotReachedByAThousand)
{
    constexpr int metalEarned = 5;
    constexpr int thousands = 300000;
    // Written by hand in the order in which the game reads it: byte, short, byte, long long and
    // three ints. A field of another width would shift all that follow.
    client::IoBuffer push;
    push.writeByte(34);
    push.writeShort(metalEarned);
    push.writeByte(0);
    push.writeLongLong(thousands);
    for (int points : { 0, 100, 1 })
        push.writeInt(points);
    game.server.push("anna", ClientPort::news, push);
    // The reference is taken before the push arrives, so the condition sees the new value only
    // because the game updates this same object.
    const Achievement& achievement = *player().getAchievementBySid(metalEarned);
    ASSERT_TRUE(runUntil([&] { return achievement.getAchievementValue() == thousands; }));
    EXPECT_EQ(achievement.getSortNum(), Achievement::InProgress);
}

TEST_F(TaskSceneTest, AnAchievementBringsItsRewardAndPoints)
{
    openPage(TaskScene::Achievements);
    int points = AchievementScore::instance().achievementPoint;
    int stage = player().getAchievementBySid(1)->getAchievementProgress();
    make<TaskHandler>()->claimAchievement(1);
    // Exactly one stage further: a claim must neither be ignored nor counted twice.
    ASSERT_TRUE(runUntil([&] { return player().getAchievementBySid(1)->getAchievementProgress() == stage + 1; }));
    EXPECT_GT(AchievementScore::instance().achievementPoint, points);
}

TEST_F(TaskSceneTest, AStarFliesToThePointsOnceThePlayerHasClosedHisReward)
{
    openPage(TaskScene::Achievements);
    tap({ 555, 613 }); // "Claim" in the first row
    ASSERT_TRUE(waitFor("Tap anywhere to close"));
    settle();
    // Looks two levels deep, at the children of the scene's pages, and counts the sprites that
    // have an action running.
    auto countMoving = [] {
        std::ptrdiff_t count = 0;
        for (const Ref<engine::Node>& page : onStage<TaskScene>()->getChildren())
            count += std::ranges::count_if(page->getChildren(),
                [](const Ref<engine::Node>& node) { return as<engine::Sprite>(node) && node->getRunningActionCount() > 0; });
        return count;
    };
    const auto& score = AchievementScore::instance();
    // The score already includes the reward here, while the label still shows the old number. This
    // text must therefore stay away while the star flies, and appear when it lands.
    const std::string points = std::to_string(score.achievementPoint) + "/" + std::to_string(score.maxAchievementPoints);
    // Some sprites may be moving anyway, so only a rise above this number shows that the star has
    // set off: with 2 marks moving, it takes a third sprite.
    const auto before = countMoving(); // marks
    tap({ 20, 20 });
    EXPECT_TRUE(runUntil([&] { return countMoving() > before; }));
    EXPECT_THAT(texts(), Not(Contains(points)));
    EXPECT_TRUE(waitFor(points));
}

TEST_F(TaskSceneTest, TheWayToTheResearchCentreIsOpenAsSoonAsItStands)
{
    // Changed in the game's own island only, with no login or news after it, so the way has to
    // look at the building's present level.
    player().getIsland()->getBuildingByIndex(0)->setLevel(2);
    EXPECT_TRUE(::open(GatedWay::Research));
    pass(0.5f);
    EXPECT_THAT(texts(), Not(Contains(Global::translate("dialog_title_prompt"))));
}
