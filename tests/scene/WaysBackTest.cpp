/*
 * Checks that the back key takes away what lies on top, one layer for each press, and nothing
 * while a battle is about to begin. Screens and panels are children of the running scene, the
 * topmost being the last, so the tests count these children or compare the texts before and after
 * a press.
 */
#include "game/battle/FightManager.h"
#include "stage/ScreensStage.h"

#include <set>

using namespace engine;

namespace {

class WaysBackTest : public ScreensStage {
protected:
    std::size_t countScreens() { return director.getRunningScene()->getChildren().size(); }
};

} // namespace

TEST_F(WaysBackTest, TheBackKeyLeavesEachScreen)
{
    const std::set<std::string_view> closedByTheirButtons { "AllianceBannerScene", "FightScene", "OfficerShowAwardScene" };
    // Holding the scene keeps it alive if a screen replaces it, so that it can be put back and the
    // loop can go on with the next screen.
    Ref<Scene> stage(director.getRunningScene());
    for (const std::string& screen : screensByName()) {
        if (closedByTheirButtons.contains(screen))
            continue;
        std::size_t before = countScreens();
        openByName(screen);
        hearNews();
        settle();
        if (director.getRunningScene() != stage.get()) {
            ADD_FAILURE() << screen << " replaces the scene";
            director.replaceScene(stage);
            settle();
            continue;
        }
        std::size_t opened = countScreens();
        EXPECT_EQ(opened > before, opensForVeteran(screen)) << screen;
        // A screen may open with panels on it, and each needs a press of its own: from 1 child to
        // 3 takes two presses.
        for (std::size_t left = opened; left > before; --left)
            pressBack();
        EXPECT_EQ(countScreens(), before) << screen << " of " << opened;
        // Clears away what the back key left, so that one failure doesn't spoil the count for
        // later screens.
        while (countScreens() > before)
            director.getRunningScene()->getChildren().back()->removeFromParent();
    }
}

TEST_F(WaysBackTest, OnePressClosesThePanelOnTopOnly)
{
    const struct {
        const char* screen;
        std::vector<Point> taps; // the last one opens the panel
    } cases[] {
        { "OfficerDeployScene", { { 550, 610 } } }, // whom to show an officer
        { "NewShipProduceScene", { { 180, 640 }, { 500, 600 } } }, // whom to show a ship, on the ship's tip
    };
    for (const auto& [screen, taps] : cases) {
        SCOPED_TRACE(screen);
        const std::size_t before = countScreens();
        open(screen);
        std::vector<std::string> below;
        for (Point place : taps) {
            // Overwritten before each tap, so after the loop it holds the texts from just before
            // the last tap, the one that opens the panel.
            below = texts();
            tap(place);
            settle();
        }
        EXPECT_THAT(texts(), testing::Contains("World"));
        pressBack();
        EXPECT_EQ(texts(), below);
        while (countScreens() > before)
            director.getRunningScene()->getChildren().back()->removeFromParent();
    }
}

TEST_F(WaysBackTest, NothingClosesUnderTheCurtainBeforeABattle)
{
    open("FleetEquipmentScene");
    // The reference keeps the screen alive, so it can be asked below even if the key did remove
    // it.
    Ref<Node> below = director.getRunningScene()->getChildren().back();
    FightManager::instance()->init(nullptr, {});
    pressBack();
    EXPECT_TRUE(below->isRunning());
}
