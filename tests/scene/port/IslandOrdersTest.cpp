/*
 * Gives the orders that a player can give on the island, for prosperity, mines, laboratory skills,
 * crates and upgrades, and checks what they cost and what the screens tell about them. A screen is
 * added to the running scene, a tap or a handler sends the order to the practice server, and the
 * test waits until the player's data has changed. Amounts are therefore read before the order, and
 * compared only after the answer. Some tests change the player's data on the client alone, where
 * just the wording of a screen matters.
 */
#include "common/ItemSid.h"
#include "dialogs/AnimationLayer.h"
#include "engine/layout/LayoutReader.h"
#include "game/building/BuildHandler.h"
#include "game/shop/PropHandler.h"
#include "sample/Factories.h"
#include "sample/building/Building.h"
#include "sample/island/Island.h"
#include "sample/role/Player.h"
#include "sample/skill/Skill.h"
#include "scene/building/BuildingConvertScene.h"
#include "scene/building/LabSkillScene.h"
#include "scene/building/ResourceBorder.h"
#include "scene/port/IslandStateScene.h"
#include "scene/port/ProsperousScene.h"
#include "server/PlayerState.h"
#include "stage/PlayerStage.h"

using engine::make;
using engine::Ref;
using testing::Contains;
using testing::Not;

namespace {

constexpr int metalMine = 15; // the site of a mine
constexpr int firstSkill = 10001;

class IslandOrdersTest : public PlayerStage {
protected:
    // The second lets the screen finish opening, as the tests tap at fixed places.
    void show(const Ref<engine::Node>& screen)
    {
        director.getRunningScene()->addChild(screen);
        pass(1);
    }
    // The question needs half a second to open before its button can be tapped.
    void confirm(const char* button)
    {
        pass(0.5f);
        tapOn(button);
    }
    // Hides the stage's method of the same name and then waits for longer than any request may
    // take, so that nothing from before the login is still under way.
    void logInAnew()
    {
        PlayerStage::logInAnew();
        constexpr float longestRequest = 11;
        pass(longestRequest);
    }
};

} // namespace

TEST_F(IslandOrdersTest, ProsperityIsRestoredForThePriceThatIsAsked)
{
    show(ProsperousScene::create());
    std::int64_t gems = player().getGemNum();
    int missing = player().getBoomLimitValue() - player().getBoomValue();
    ASSERT_GT(missing, 0);
    tapOn("Restore");
    confirm("Confirm");
    // Waits for both values, since the price can't be compared while only the prosperity has
    // arrived.
    ASSERT_TRUE(runUntil([&] { return player().getBoomValue() == player().getBoomLimitValue() && player().getGemNum() < gems; }));
    // Each missing point has its price, up to a limit for the whole.
    EXPECT_EQ(gems - player().getGemNum(), std::min(missing * Player::boomGemCostOnePoint, Player::boomGemCostLimit));
    logInAnew();
    // After the login the value comes from the server, so the order has been kept there and not
    // just shown.
    EXPECT_EQ(player().getBoomValue(), player().getBoomLimitValue());
}

TEST_F(IslandOrdersTest, AMineBecomesAnotherOneAndKeepsItsLevel)
{
    // Looks the building up at each use, so that no pointer from before the conversion is used
    // after it.
    auto mine = [this] { return player().getIsland()->getBuildingByIndex(metalMine); };
    int level = mine()->getLevel();
    std::int64_t coins = player().getHonourCoinNum();
    show(BuildingConvertScene::create(metalMine));
    tapOn("Convert"); // taps the last building on offer, a silicon mine
    confirm("Confirm");
    // The conversion and the payment are awaited together, as the next line compares the coins.
    ASSERT_TRUE(runUntil([&] { return mine()->getType() == Building::Silicon && player().getHonourCoinNum() < coins; }));
    EXPECT_EQ(coins - player().getHonourCoinNum(), BuildingConvertScene::priceOf(Building::Silicon));
    EXPECT_EQ(mine()->getLevel(), level);
}

TEST_F(IslandOrdersTest, ASkillRisesForStarStonesAndGivesThemBack)
{
    game.server.edit("anna", [](practice::PlayerState& anna) { anna.buildings[0].level = 30; }); // the laboratory opens at this level
    show(LabSkillScene::create());
    int stones = player().getPropNum(ItemSid::starStone);
    for (int taps = 0; taps < 2; ++taps) { // a quick second tap buys nothing
        constexpr engine::Point firstUpgrade { 530, 728 };
        tap(firstUpgrade);
        pass(0.2f);
    }
    EXPECT_TRUE(runUntil([&] { return player().getPropNum(ItemSid::starStone) < stones; }));
    // Gives an order from the second tap the time to show. Had it counted, the skill would be at
    // level 2.
    hearNews();
    EXPECT_EQ(player().getLabSkillLevelBySid(firstSkill), 1);
    std::int64_t gems = player().getGemNum();
    pass(2);
    tapOn("Reset");
    confirm("Reset");
    ASSERT_TRUE(
        runUntil([&] { return player().getLabSkillLevelBySid(firstSkill) == 0 && player().getPropNum(ItemSid::starStone) == stones; }));
    // The stones come back in full, but the reset itself costs gems.
    EXPECT_LT(player().getGemNum(), gems);
}

TEST_F(IslandOrdersTest, StarStonesAreThereAsSoonAsTheyArePaidFor)
{
    game.server.edit("anna", [](practice::PlayerState& anna) { anna.resources[practice::PlayerState::Gems] = 5000; });
    logInAnew();
    show(LabSkillScene::create());
    int stones = player().getPropNum(ItemSid::starStone);
    // While the busy ring is visible it keeps taps from the buttons, so the test waits for it to
    // go.
    ASSERT_TRUE(runUntil([] { return !AnimationLayer::instance()->isVisible(); }));
    tapOn("Buy more");
    confirm("Confirm");
    EXPECT_TRUE(runUntil([&] { return player().getPropNum(ItemSid::starStone) == stones + 500; }));
}

TEST_F(IslandOrdersTest, ACrateTellsWhatWasInIt)
{
    constexpr int crateOfMetal = 1101;
    show(IslandStateScene::create());
    // The order goes out without a tap on any screen, so the text about the contents has to appear
    // wherever the player is.
    make<PropHandler>(crateOfMetal)->useProp(1);
    // The text is looked for in each round of the wait, since it may be gone again by the end of a
    // fixed pause.
    EXPECT_TRUE(runUntil([this] { return testing::Matches(Contains(testing::EndsWith("x10K")))(texts()); }));
}

TEST_F(IslandOrdersTest, ASkillWaitsForTheOneBeforeIt)
{
    const auto& second = *SkillFactory::instance()->getSample<Skill>(firstSkill + 1);
    // lockOf() returns the reason why a skill can't rise, and an empty text if it can.
    EXPECT_NE(LabSkillScene::lockOf(second), "");
    player().setLabSkillLevelBySid(firstSkill, 1);
    EXPECT_EQ(LabSkillScene::lockOf(second), "");
    player().setLabSkillLevelBySid(firstSkill + 1, 1);
    // The first skill at level 1 opens the second one for one level only. Now that both are at 1,
    // the second is locked again. The lock is asked for the player's own skill here, which knows
    // its level, and not for the sample.
    EXPECT_NE(LabSkillScene::lockOf(*player().getLabSkill(firstSkill + 1)), "");
}

TEST_F(IslandOrdersTest, TheBuildingListSaysWhatKeepsABuildingFromGrowing)
{
    Building* mine = player().getIsland()->getBuildingByIndex(metalMine);
    auto lack = [mine] { return ResourceBorder::describeLack(*mine); };
    EXPECT_EQ(lack(), "");
    player().setMetal(0);
    player().setOil(0);
    EXPECT_EQ(lack(), "Not enough: Metal, Oil");
    // A mine as high as the command centre has to wait for it. This reason replaces the one about
    // metal and oil, although both are still at 0. With both buildings at level 5, for example,
    // the text asks for level 6.
    mine->setLevel(player().getIsland()->getCommandLevel());
    EXPECT_EQ(lack(), "Needs Command Centre Lv." + std::to_string(mine->getLevel() + 1));
}

// The list sorts itself anew after an order, so the next tap could hit another building that has come under the finger.
TEST_F(IslandOrdersTest, TheBuildingListHoldsTapsWhileItsOrderIsNew)
{
    constexpr engine::Point secondUpgrade { 470, 659 };
    auto scene = IslandStateScene::create();
    scene->choiceBuilding();
    show(scene);
    // The order is given past the list, so the tap that follows is the first one and meets a list
    // that has only just changed.
    make<BuildHandler>(Building::Warehouse, 3)->upgradeBuild();
    ASSERT_TRUE(runUntil([] { return player().getIsland()->getBuildingByIndex(3)->isUpgrading(); }));
    auto countUpgrades = [] {
        return std::ranges::count_if(
            player().getIsland()->getBuildingArray(), [](const auto& building) { return building->isUpgrading(); });
    };
    // The first tap comes too early and is ignored, so only the warehouse is upgrading. A second
    // later the same tap counts and makes it two.
    for (int upgrades : { 1, 2 }) {
        tap(secondUpgrade);
        hearNews();
        EXPECT_EQ(countUpgrades(), upgrades);
        pass(1);
    }
}

TEST_F(IslandOrdersTest, WhoGoesOnTappingIsAskedAboutTheBuildingThatHasComeUnderHisFinger)
{
    constexpr engine::Point secondUpgrade { 470, 659 };
    auto scene = IslandStateScene::create();
    scene->choiceBuilding();
    show(scene);
    auto countUpgrades = [] {
        return std::ranges::count_if(
            player().getIsland()->getBuildingArray(), [](const auto& building) { return building->isUpgrading(); });
    };
    tap(secondUpgrade);
    ASSERT_TRUE(pumpUntil([&] { return countUpgrades() == 1; })); // while the game's clock stands still, or the finger would have paused
    // After 0.7 seconds a tap is taken again, but it gets a question instead of an order.
    pass(0.7f);
    tap(secondUpgrade);
    hearNews();
    // The question alone must not start anything.
    EXPECT_EQ(countUpgrades(), 1);
    EXPECT_THAT(texts(), Contains(testing::StartsWith("Upgrade this, too")));
    pass(1);
    tapOn("Upgrade"); // of the question, which lies on top
    EXPECT_TRUE(runUntil([&] { return countUpgrades() == 2; }));
}

TEST_F(IslandOrdersTest, ASecondTapOnUpgradeOrdersNothing)
{
    constexpr engine::Point firstUpgrade { 470, 775 };
    auto scene = IslandStateScene::create();
    scene->choiceBuilding();
    show(scene);
    tap(firstUpgrade);
    auto isUpgrading = [](const auto& building) { return building->isUpgrading(); };
    ASSERT_TRUE(runUntil([&] { return std::ranges::any_of(player().getIsland()->getBuildingArray(), isUpgrading); }));
    tap(firstUpgrade);
    hearNews();
    // This message would mean that the second tap had been sent as another order.
    EXPECT_THAT(texts(), Not(Contains(Global::translate("work_in_progress"))));
}

// A player who taps one "Upgrade" after another must not hit the button for gems in a row that has just changed.
TEST_F(IslandOrdersTest, NoRowTakesGemsWhereAnotherOneUpgrades)
{
    constexpr int inWork = 3, ready = 4, menu = 3, firstButton = 1;
    // Reads the layout alone, without a list or a player. Its children are the looks of a row in
    // different states, and the path goes from the state to the menu and its first button.
    auto row = engine::LayoutReader::read("player_build_item.ccbi").root;
    const engine::Rect gems = row->getChildByPath({ inWork, menu, firstButton })->getBoundingBox();
    const engine::Rect upgrade = row->getChildByPath({ ready, menu, firstButton })->getBoundingBox();
    // Where the two buttons don't overlap, a finger that stays on "Upgrade" can't meet the one for
    // gems after the row has changed.
    EXPECT_FALSE(gems.intersects(upgrade));
}

TEST_F(IslandOrdersTest, TheBuildingListShowsWhatIsInWorkFirst)
{
    auto scene = IslandStateScene::create();
    scene->choiceBuilding();
    show(scene);
    make<BuildHandler>(Building::Warehouse, 3)->upgradeBuild();
    ASSERT_TRUE(runUntil([&] { return player().getIsland()->getBuildingByIndex(3)->isUpgrading(); }));
    // The order has begun, but the list needs a moment to sort itself anew.
    pass(1);
    auto shown = texts();
    // Gives the position among the texts, which follow the order of the rows. A text that isn't
    // shown gets the position behind the last one, so a missing warehouse fails the comparison.
    auto place = [&shown](const std::string& text) { return std::find(shown.begin(), shown.end(), text) - shown.begin(); };
    EXPECT_LT(place("Warehouse(Lv.3)"), place("Metal Mine(Lv.3)")) << testing::PrintToString(shown);
}
