/*
 * Fights through the campaign and its ruins and checks stars, chests, buffs, energy and ships. The
 * fixture gives Anna a strong fleet, logs in and opens the first chapter, so each test starts in
 * front of its points. order() sends a fleet, watch() sees the battle through, and the progress is
 * then compared across a new login. Some tests leave or log in at awkward moments, since a result
 * must count without the screen that asked for it.
 */
#include "client/Timer.h"
#include "common/ItemSid.h"
#include "engine/draw/SpriteFrameCache.h"
#include "game/campaign/CampaignHandler.h"
#include "game/core/Global.h"
#include "game/core/Openable.h"
#include "game/fleet/MultFleetChoicer.h"
#include "game/guide/GuideTarget.h"
#include "sample/campaign/CheckPointInfo.h"
#include "sample/campaign/RuinsPointInfo.h"
#include "sample/island/Island.h"
#include "sample/role/Player.h"
#include "sample/service/ChapterService.h"
#include "scene/campaign/StoryScene.h"
#include "server/PlayerState.h"
#include "server/campaign/CampaignState.h"
#include "server/spies/SpiesState.h"
#include "stage/AskAndLeave.h"
#include "stage/FightStage.h"
#include "stage/MainScreenStage.h"
#include "stage/StrongestFleet.h"

using engine::make;
using engine::Ref;
using testing::Contains;

namespace {

// The points of the first chapter run from 1101 to 1116. Stars are asked for by distance from the
// first, so 1106 has the index 5.
constexpr int firstPoint = 1101;
constexpr int points = 16;
constexpr int shipSid = 10003;

class CampaignTest : public FightStage<MainScreenStage> {
protected:
    explicit CampaignTest(bool isTall = false)
        : FightStage(isTall)
    {
        game.server.edit("anna", [](practice::PlayerState& state) {
            state.ships = { { shipSid, 2700 } };
            state.level = 30;
        });
        logIn();
        tap({ 212, 65 }); // opens the campaign
        openChapter("#chapter_1");
    }

    static Player& player() { return *Global::player; }
    void openChapter(const std::string& chapter)
    {
        // Callers have often just tapped or gone back, so the screen has to come to rest before
        // the chapter can be found.
        settle();
        choose(chapter);
    }
    // Stops right after "Attack" without waiting, so that the caller can watch, skip or leave
    // while the request is still under way.
    void order(int point)
    {
        choose("#point_" + std::to_string(point));
        tapOn("Strongest");
        tapOn("Attack");
    }
    void watch()
    {
        FightStage::watch();
        // A title won in battle covers the chapter. It has to be closed, or the next point
        // couldn't be tapped.
        if (isOnScreen("You have won a title!"))
            pressBack();
    }
    // The progress that a new login must not change
    auto progress() const
    {
        const CheckPointInfo& record = *player().getCheckPointInfo();
        std::vector<int> chests;
        for (int chest = 0; chest < 3; ++chest)
            chests.push_back(record.getChestMark(1, chest) != 0);
        // A tuple compares all values at once. The chests go in as opened or not, without their
        // exact marks.
        return std::tuple(player().getChapterMark(1), player().getChapterMark(2), record.getCurrentPoint(), record.getCurrentChapter(),
            chests, player().getEnergy(), player().getLevel(), player().getIsland()->getFleetNumBySid(shipSid),
            player().getPropNum(ItemSid::sweepOrder), player().getGemNum());
    }
    void comeAgain()
    {
        logInAnew();
        settle(0.5f);
    }
    void expectTheSameAfterANewLogin()
    {
        // Pushes still under way have to arrive first, or the old state would lack what the new
        // login already knows.
        hearNews();
        auto told = progress();
        comeAgain();
        EXPECT_EQ(progress(), told);
    }
};

// TEST_F takes no arguments, so the taller design needs a fixture of its own.
struct TallCampaignTest : CampaignTest {
    TallCampaignTest()
        : CampaignTest(true)
    {
    }
};

} // namespace

TEST_F(CampaignTest, ANewPlayerFightsHisWayIntoTheSecondChapter)
{
    for (int point = firstPoint; point < firstPoint + points; ++point) {
        SCOPED_TRACE(point);
        order(point);
        watch();
        // A fatal failure inside watch() only leaves that method. Without this check the loop
        // would go on to points that aren't open yet.
        if (HasFatalFailure())
            return;
        EXPECT_GT(player().getCheckPointInfo()->getCheckPointStar(1, point - firstPoint), 0);
        expectTheSameAfterANewLogin();
    }
    EXPECT_EQ(player().getCheckPointInfo()->getCurrentChapter(), 2);
    pressBack();
    openChapter("#chapter_2");
    EXPECT_TRUE(GuideTarget::find("#point_1201"));
}

TEST_F(TallCampaignTest, TenBattlesInARowLeaveNothingBehind)
{
    std::size_t timers = 0;
    for (int fight = 0; fight < 10; ++fight) {
        order(firstPoint);
        watch();
        if (HasFatalFailure())
            return;
        // Measured after the first battle, so timers that are set up once belong to the base. One
        // timer left behind by each of the nine further battles would exceed the five allowed.
        if (fight == 0)
            timers = client::getTimer()->size();
    }
    constexpr std::size_t passing = 5; // timers that come and go with the offers in port
    EXPECT_LE(client::getTimer()->size(), timers + passing);
    EXPECT_FALSE(engine::SpriteFrameCache::instance().find("fight_blast_1.png"));
    pressBack();
    pressBack();
    EXPECT_THAT(texts(), Contains("Campaign"));
    EXPECT_FALSE(GuideTarget::find("#chapter_1"));
}

TEST_F(CampaignTest, WhatIsOnItsWayCountsWithoutItsScreen)
{
    askAndLeave(game.server, [this] { order(firstPoint); });
    watch();
    EXPECT_GT(player().getCheckPointInfo()->getCheckPointStar(1, 0), 0);
    expectTheSameAfterANewLogin();

    openChapter("#chapter_1");
    order(firstPoint + 1);
    ASSERT_TRUE(runUntil([] { return Global::isFighting; }));
    // Logs in during the battle. The same battle must still be there afterwards, as watch() goes
    // on with it.
    expectTheSameAfterANewLogin();
    watch();
    expectTheSameAfterANewLogin();

    int energy = player().getEnergy();
    choose("#point_1101");
    choose("Sweep"); // the button in the fleet's panel
    tapOn("Sweep");
    settle(0.5f);
    // Turning the question down must cost nothing, which the energy shows before the real attempt.
    tapOn("Cancel");
    settle(0.5f);
    EXPECT_EQ(player().getEnergy(), energy);
    tapOn("Sweep");
    settle(0.5f);
    tapOn("Sweep"); // the button in the question
    // Leaves before the answer is awaited, so the sweep has to count without its screen.
    pressBack();
    EXPECT_TRUE(runUntil([&] { return player().getEnergy() < energy; }));
    // The energy has already fallen. The extra second gives a second charge the chance to show,
    // and the check then demands exactly one.
    pass(1);
    EXPECT_EQ(player().getEnergy(), energy - 1);
    expectTheSameAfterANewLogin();
}

TEST_F(CampaignTest, ADefeatLeadsToTheShipyard)
{
    game.server.edit("anna", [](practice::PlayerState& state) {
        // Two bits for each point, three stars at each of the first five. This opens the sixth,
        // 1106, where a single ship has to lose.
        state.part<practice::CampaignState>().stars[1] = 0b11'11'11'11'11;
        state.ships = { { 10001, 1 } };
    });
    comeAgain();
    int energy = player().getEnergy();
    order(firstPoint + 5);
    ASSERT_TRUE(runUntil([] { return Global::isFighting; }));
    // Waits at most 100 times half a second, so a battle that doesn't end can't hang the test.
    for (int i = 0; i < 100 && !isOnScreen("Continue"); ++i)
        pass(0.5f);
    pass(1);
    // A lost battle costs no energy.
    EXPECT_EQ(player().getEnergy(), energy);
    tapOn("Build more and better ships");
    settle(2.5f);
    EXPECT_FALSE(Global::isFighting);
    EXPECT_FALSE(GuideTarget::find("#point_1101")); // the campaign's screens have closed
    EXPECT_TRUE(GuideTarget::find("#page_produce"));
}

TEST_F(CampaignTest, TheLastDoubledBattleIsToldAsDoubled)
{
    game.server.edit("anna", [](practice::PlayerState& state) { state.part<practice::SpiesState>().doubledBattles = { { 2101, 1 } }; });
    comeAgain();
    // The first battle uses up the last doubled one and must say that 0 are left. The second isn't
    // doubled, so it must not mention any, although the number is 0 there too.
    for (bool isDoubled : { true, false }) {
        SCOPED_TRACE(isDoubled);
        order(firstPoint);
        skipFight();
        EXPECT_EQ(isOnScreen("Battles left with double rewards: 0"), isDoubled);
        watch();
    }
}

TEST_F(CampaignTest, SixteenStarsOpenAChestAndLightABuff)
{
    constexpr int buff = 401;
    game.server.edit("anna", [](practice::PlayerState& state) {
        state.part<practice::CampaignState>().stars[1] = 0b11'11'11'11'11; // three stars at each of five points
        state.part<practice::CampaignState>().currentPoint = firstPoint + 5;
    });
    comeAgain();
    // The fifteen stars from the edit and at least one from this battle make the sixteen that are
    // needed.
    order(firstPoint + 5);
    watch();
    EXPECT_EQ(StoryScene::findReward(), 1);
    tap({ 230, 80 }); // the first chest
    settle();
    tapOn("Claim");
    EXPECT_TRUE(runUntil([] { return player().getCheckPointInfo()->getChestMark(1, 0) != 0; }));
    settle();
    pressBack();
    EXPECT_EQ(player().getChapterBuff(buff)->getLevel(), 0);
    // The chest is taken, but the buff still waits, so the result stays 1. It falls to 0 only
    // after both are claimed.
    EXPECT_EQ(StoryScene::findReward(), 1);
    tap({ 245, 600 }); // the reward that lies beside the chapter
    EXPECT_TRUE(runUntil([] { return player().getChapterBuff(buff)->getLevel() == 1; }));
    expectTheSameAfterANewLogin();
    EXPECT_EQ(player().getChapterBuff(buff)->getLevel(), 1);
    EXPECT_EQ(StoryScene::findReward(), 0);
}

TEST_F(CampaignTest, TheRuinsCanBeFoughtForAgainInEachPeriod)
{
    constexpr int ruins = 101;
    // Asks for the player at each call, so it still works after comeAgain().
    auto beaten = [] { return player().getRuinsPointInfo()->getPointProcess(ruins); };
    auto win = [&] {
        make<CampaignHandler>()->attackRuins(5101, strongestFleets(MultFleetChoicer::Ruins), false);
        watch();
        EXPECT_EQ(beaten(), 1);
    };
    // Ends the period on both sides: the server's end is put into the past, and so is the time
    // that the client keeps for itself.
    auto endPeriod = [&] {
        game.server.edit("anna", [](practice::PlayerState& state) { state.part<practice::CampaignState>().ruinsEndAt = 1; });
        player().getRuinsPointInfo()->setFlushTime(0);
    };
    game.server.edit("anna", [](practice::PlayerState& state) { state.level = 50; }); // the ruins open at this level
    comeAgain();
    pressBack();
    openScreen("RuinsCityScene");
    openChapter("#chapter_101");
    win();
    endPeriod(); // the period ends while the chapter is open
    pass(1.5f);
    // The client must notice the end by itself while the chapter is open. Only then can win() find
    // the point unbeaten again.
    EXPECT_TRUE(runUntil([&] { return beaten() == 0; }));
    win();
    pressBack();
    pressBack();
    endPeriod(); // the ruins' period ends while the player is elsewhere
    pass(3);
    openScreen("RuinsCityScene");
    EXPECT_TRUE(runUntil([&] { return beaten() == 0; }));
    openChapter("#chapter_101");
    win();
    comeAgain();
    EXPECT_EQ(beaten(), 1);
}
