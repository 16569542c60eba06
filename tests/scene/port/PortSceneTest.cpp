/*
 * Taps through the port and the island as a player does, and checks what opens, which marks, names
 * and tips are shown, and how the views follow orders, conversions and new logins. A view is
 * created after the player's data is set and then has to keep up through events. The helpers bring
 * a place into view, tap it, wait for the server and the busy ring, and leave again with the back
 * key, so that each check starts with the same view in front. Several events are fired by hand
 * where the server would send them.
 */
#include "scene/port/PortScene.h"
#include "classLoad/ClassLoader.h"
#include "common/PortSite.h"
#include "dialogs/AnimationLayer.h"
#include "engine/file/Settings.h"
#include "engine/text/Label.h"
#include "game/building/BuildHandler.h"
#include "game/campaign/FightMode.h"
#include "game/core/PromptManager.h"
#include "game/core/Tell.h"
#include "game/guide/GuideTarget.h"
#include "game/main/PlayerPushes.h"
#include "sample/Factories.h"
#include "sample/building/Building.h"
#include "sample/island/Island.h"
#include "sample/role/Player.h"
#include "scene/port/IslandScene.h"
#include "scene/port/PortMarks.h"
#include "scene/port/PortTips.h"
#include "server/PlayerState.h"
#include "server/spies/SpiesState.h"
#include "stage/PlayerStage.h"

#include <algorithm>
#include <cmath>

using engine::make;
using engine::MenuItem;
using engine::Node;
using engine::Ref;

namespace {

constexpr int tradeHouse = 1; // sites of buildings
constexpr int warehouse = 3;
constexpr int mine = 15;
constexpr int freeSite = 30;
constexpr int uranium = 45;

// The screen that each building of the port opens. Where a site can't be used at the level under
// test, the tap has to bring an explanation instead.
constexpr struct {
    int site;
    const char* screen;
} buildings[] = { { 0, "CommandCenterScene" }, { 1, "ResourceScene" }, { 2, "TechnologyScene" }, { 3, "GodownScene" }, { 4, "GodownScene" },
    { 5, "PropBuildingScene" }, { 10, "ChuanWuScene" }, { 11, "ChuanWuScene" }, { 12, "UpgradeBuildingScene" },
    { 13, "AdvancedBuildingScene" } };
// The names are keys of translated texts. An entrance is found by the label that it shows, not by
// its position.
constexpr struct {
    const char* name;
    const char* screen;
    int from; // the level from which on the entrance is open
} entrances[] = { { "alliance_list_scene_name", "AllianceListScene", 1 }, { "activity_scene_title", "ActivityScene", 1 },
    { "lab_scene_title", "LabSkillScene", 30 }, { "bulletin_1", "BulletinScene", 1 },
    { "officer_college_title", "OfficerCollegeScene", 10 }, { "newship_produce_scene_tittle", "NewShipProduceScene", 25 },
    { "spy_tittle", "spyMainScene", 25 } };

class PortSceneTest : public PlayerStage {
protected:
    Island& island() const { return *Global::player->getIsland(); }
    // The scene holds the view from now on, so a caller may drop the result. It can take the view
    // away again with removeFromParent().
    template <class View> Ref<View> show()
    {
        Ref<View> view = View::create();
        director.getRunningScene()->addChild(view);
        pass(1);
        return view;
    }
    // A site is of use when a building stands on it or when one may be built there.
    bool canUse(int site) const { return island().getBuildingByIndex(site) || island().checkIndex(site, 0); }
    // Finds the label and climbs from it to the menu item round it. The label has to exist and to
    // lie within an item, or the climb has no end to reach.
    static MenuItem& itemNamed(const Node& node, const std::string& name)
    {
        const Node* found = findNamed(node, name);
        while (!dynamic_cast<const MenuItem*>(found))
            found = found->getParent();
        return const_cast<MenuItem&>(dynamic_cast<const MenuItem&>(*found));
    }
    // Searches the node itself and then its children in depth, and returns the first label with
    // exactly this text, or null.
    static const Node* findNamed(const Node& node, const std::string& name)
    {
        if (const auto* label = dynamic_cast<const engine::Label*>(&node); label && label->getString() == name)
            return &node;
        for (const Ref<Node>& child : node.getChildren())
            if (const Node* found = findNamed(*child, name))
                return found;
        return nullptr;
    }
    // Plays for so many seconds in which the server can answer, and then until the busy ring has gone.
    void play(float seconds)
    {
        // Counts frames at 60 a second: 0.7 seconds make 42, and the 43rd call takes the counter
        // below 0. The lambda is mutable because it keeps the counter itself.
        ASSERT_TRUE(runUntil([frames = std::lround(seconds * 60)]() mutable { return --frames < 0; }));
        ASSERT_TRUE(runUntil([] { return !AnimationLayer::instance()->isVisible(); }));
    }
    // Expects that a tap on the item opens the screen, or tells that the screen doesn't exist yet. If `screen` is
    // empty, a text has to tell why nothing opens.
    void expectAnswer(HomeView& view, MenuItem& item, const std::string& screen)
    {
        SCOPED_TRACE(screen.empty() ? "closed" : screen);
        engine::Size size = item.getContentSize();
        engine::Size window = view.getScrollView()->getViewSize();
        engine::Point middle { size.width / 2, size.height / 2 };
        engine::Point place = view.getMap()->toNode(item.toWorld(middle));
        constexpr int scrollTo = 1081;
        // Moves the map until the item's middle lies in the middle of the window. With a window
        // 640 wide and an item at 900, the map goes to 320 - 900 = -580. The place is measured in
        // the map's own coordinates, so it doesn't depend on where the map stood before.
        view.changeII(nullptr, scrollTo, static_cast<int>(window.width / 2 - place.x), static_cast<int>(window.height / 2 - place.y));
        play(0.1f);
        PromptManager::instance()->clear(); // `inFront` would find a toast, which goes by itself while the screen is open
        // The last child of the scene is drawn on top, so it is the screen or popup that has
        // opened last.
        auto inFront = [this] { return director.getRunningScene()->getChildren().back().get(); };
        const Node* before = inFront();
        // The position is computed again here, since the item has moved with the map.
        tap(item.toWorld(middle));
        play(0.7f);
        if (!screen.empty() && !ClassLoader::findClass(screen)) {
            EXPECT_THAT(texts(), testing::Contains(Global::translate("activity not open")));
            PromptManager::instance()->clear();
            return;
        }
        // The same node in front would mean that the tap had no answer. The texts in the message
        // tell what was shown instead.
        ASSERT_NE(inFront(), before) << testing::PrintToString(texts());
        const Node& opened = *inFront();
        // The name of a type is spelled differently by each compiler but contains the name of the
        // class, so a part of it is compared.
        EXPECT_THAT(typeid(opened).name(), testing::HasSubstr(screen.empty() ? "GlassPane" : screen));
        director.getKeyDispatcher().back();
        play(0.6f);
        EXPECT_TRUE(runUntil([&] { return inFront() == before; })) << "the back key closes it";
        // The next tap would be lost under the busy ring.
        ASSERT_TRUE(runUntil([] { return !AnimationLayer::instance()->isVisible(); }));
    }
    // Lets the longest request run out of time, and checks that the player can tap again.
    void expectTouchesWork()
    {
        constexpr float longestRequest = 11;
        pass(longestRequest);
        EXPECT_FALSE(AnimationLayer::instance()->isVisible());
    }
    static long countBars(const HomeView& view)
    {
        // The bars of running jobs are known only by their z order among the children of the map.
        constexpr int barZOrder = 999;
        return std::ranges::count_if(view.getMap()->getChildren(), [](const Ref<Node>& child) { return child->getZOrder() == barZOrder; });
    }
};

} // namespace

// Brings each place into view, taps it and leaves it with the back key, as players do.
TEST_F(PortSceneTest, EveryPlaceAnswersAtEveryLevel)
{
    constexpr int seenAll = 30; // the step after which the spies' tutorials are over
    game.server.edit("anna", [](practice::PlayerState& anna) { anna.part<practice::SpiesState>().guideStep = seenAll; });
    logInAnew();
    for (int level : { 1, 10, 25, 30 }) {
        SCOPED_TRACE("level " + std::to_string(level));
        // The level of the player and that of the command centre rise together, and the views are
        // created afterwards, so each round sees the port as it is for that level.
        Global::player->setLevel(level);
        island().getBuildingByIndex(PortSite::commandCentre)->setLevel(level);
        Ref<PortScene> port = show<PortScene>();
        for (auto [site, screen] : buildings)
            expectAnswer(*port, *port->getBuildItem(site), canUse(site) ? screen : "");
        for (auto [name, screen, from] : entrances)
            expectAnswer(*port, itemNamed(*port, Global::translate(name)), level >= from ? screen : "");
        // The view has to go before the next one comes, or two of them would lie in the same
        // scene.
        port->removeFromParent();

        Ref<IslandScene> home = show<IslandScene>();
        // A site that can't be used must be hidden, and all the others must be seen. The hidden
        // ones are left out of the taps below.
        for (int site = 15; site <= 49; ++site)
            EXPECT_EQ(home->getBuildItem(site)->isVisible(), canUse(site)) << site;
        for (int site : { mine, freeSite, uranium })
            if (canUse(site))
                expectAnswer(*home, *home->getBuildItem(site), site == freeSite ? "CreateBuildingScene" : "ResourceScene");
        home->removeFromParent();
    }
}

TEST_F(PortSceneTest, AfterALostConnectionOneBarIsLeftForTheJobThatGoesOn)
{
    Ref<PortScene> port = show<PortScene>();
    make<BuildHandler>(Building::Money, tradeHouse)->upgradeBuild();
    make<BuildHandler>(Building::Warehouse, warehouse)->upgradeBuild();
    ASSERT_TRUE(runUntil(
        [&] { return island().getBuildingByIndex(tradeHouse)->isUpgrading() && island().getBuildingByIndex(warehouse)->isUpgrading(); }));
    // One more moment, in which the view draws the bars for the jobs that have just begun.
    pass(0.1f);
    EXPECT_EQ(countBars(*port), 2);
    // The answer isn't awaited, so the login cuts this order off halfway.
    make<BuildHandler>(Building::Warehouse, warehouse)->accelerateBuild();
    logInAnew(); // the order for gems may or may not have arrived by now
    pass(0.5f);
    long running
        = std::ranges::count_if(island().getBuildingArray(), [](const Ref<Building>& building) { return building->isUpgrading(); });
    // If the order for gems has arrived, the warehouse is finished and one bar is right. If not,
    // both jobs go on and two are right. So the number is taken from the buildings and not fixed.
    EXPECT_EQ(countBars(*port), running);
    expectTouchesWork();
}

TEST_F(PortSceneTest, ABuildingWhosePictureIsMissingCanStillBeTapped)
{
    auto* yard = BuildingFactory::instance()->getSample<Building>(Building::RefitYard);
    const std::string picture = yard->getStyle();
    yard->setStyle("lost.png");
    Ref<PortScene> port = show<PortScene>();
    // The sample is shared by the whole process, so its picture is put back as soon as the view
    // has been built with the lost one.
    yard->setStyle(picture);
    // An item without a width couldn't be hit by a finger.
    EXPECT_GT(port->getBuildItem(PortSite::refitYard)->getContentSize().width, 0);

    // A mine is drawn by the style of the player's own building, so here the sample stays as it
    // is.
    island().getBuildingByIndex(mine)->setStyle("lost.png");
    EXPECT_GT(show<IslandScene>()->getBuildItem(mine)->getContentSize().width, 0);
}

TEST_F(PortSceneTest, TheArenasChampionIsRightAfterANewLogin)
{
    show<PortScene>();
    // Only the client is told this name. After the login the name has to come from the server,
    // which doesn't know it.
    player().setChallenge_noname("Former Champion");
    fire(PlayerPushes::eventArenaNotice);
    EXPECT_THAT(texts(), testing::Contains("Former Champion"));
    logInAnew(); // the news of the next one got lost
    EXPECT_THAT(texts(), testing::Not(testing::Contains("Former Champion")));
}

TEST_F(PortSceneTest, AnOrderBringsItsSiteIntoViewUnlessTheServerGaveIt)
{
    Ref<PortScene> port = show<PortScene>();
    // The place is one on the map, so it stays valid however the map is scrolled.
    engine::Point place = port->getBuildItem(warehouse)->getPosition();
    auto isSeen = [&] { return port->getScrollView()->getVisibleContent().contains(place); };
    // Scrolls to one end of the map, and to the other one if the warehouse can be seen from there.
    // The test needs it out of view at the start.
    port->getScrollView()->setContentOffset(port->getScrollView()->getMinContainerOffset());
    if (isSeen())
        port->getScrollView()->setContentOffset({});
    ASSERT_FALSE(isSeen());
    // Tells of a job that the player hasn't ordered, as happens when the server reports one. The
    // map must stay where the player has put it.
    Global::globalListenerList->changeO(nullptr, Building::eventStarted, island().getBuildingByIndex(warehouse));
    EXPECT_FALSE(isSeen());
    make<BuildHandler>(Building::Warehouse, warehouse)->upgradeBuild();
    ASSERT_TRUE(runUntil([&] { return island().getBuildingByIndex(warehouse)->isUpgrading(); }));
    // The player's own order does move the map.
    EXPECT_TRUE(isSeen());
}

TEST_F(PortSceneTest, NamesStandOverTheBuildingsOnlyWhileTheMapIsDragged)
{
    Ref<PortScene> port = show<PortScene>();
    std::string name = Global::translate(island().getBuildingByIndex(warehouse)->getName());
    auto isNamed = [&] { return testing::Matches(testing::Contains(name))(texts()); };
    // One finger moves by 60 points in three steps, which makes it a drag and not a tap.
    touches.began(0, { 320, 500 });
    for (float x : { 340.f, 360.f, 380.f })
        touches.moved(0, { x, 500 });
    EXPECT_TRUE(isNamed());
    touches.ended(0, { 380, 500 });
    // The names may take a moment to go after the finger is lifted.
    pass(2);
    EXPECT_FALSE(isNamed());

    // Two fingers move from 100 to 120 points apart. That zooms the map, and zooming must not
    // bring up the names.
    touches.began(0, { 270, 500 });
    touches.began(1, { 370, 500 });
    touches.moved(0, { 260, 500 });
    touches.moved(1, { 380, 500 });
    EXPECT_NE(port->getScrollView()->getZoomScale(), 1);
    for (int finger : { 0, 1 })
        touches.ended(finger, { 260, 500 });
    EXPECT_FALSE(isNamed());

    constexpr int helperLeadsOn = 2069;
    constexpr int scrollTo = 1081;
    fire(helperLeadsOn);
    // The map is moved by the helper and not by a finger, so the names stay away here, too.
    Global::globalListenerList->changeII(nullptr, scrollTo, -200, -200);
    EXPECT_FALSE(isNamed());
}

// The port has three places for yards. The number of a converted yard's site is higher by 40.
TEST_F(PortSceneTest, EachYardHasOnePlaceAndItsOwnScreen)
{
    constexpr int highest = 30;
    // The yards need a high command centre to be there at all, so its level is set before the view
    // is built.
    island().getBuildingByIndex(PortSite::commandCentre)->setLevel(highest);
    Ref<PortScene> port = show<PortScene>();
    // Looks at all six numbers, not only at those expected. A yard that was left at its old number
    // after a conversion would be found there as well.
    auto expectYards = [&](const std::vector<std::pair<int, const char*>>& yards) {
        for (int site : { 10, 11, 12, 50, 51, 52 }) {
            auto yard = std::ranges::find(yards, site, [](const auto& entry) { return entry.first; });
            ASSERT_EQ(port->getBuildItem(site) != nullptr, yard != yards.end()) << site;
            if (yard != yards.end())
                expectAnswer(*port, *port->getBuildItem(site), yard->second);
        }
    };
    // Plays the server's answer on the client: the same building gets its new number, and the
    // event tells the view. The view has to move the item from one number to the other without
    // being created anew.
    auto convert = [&](int from, int to) {
        Building& yard = *island().getBuildingByIndex(from);
        yard.setIndex(to);
        Global::globalListenerList->changeO(nullptr, BuildHandler::eventConverted, &yard);
    };
    expectYards({ { 10, "ChuanWuScene" }, { 11, "ChuanWuScene" }, { 12, "UpgradeBuildingScene" } });
    convert(10, 50);
    expectYards({ { 50, "UpgradeBuildingScene" }, { 11, "ChuanWuScene" }, { 12, "UpgradeBuildingScene" } });
    // The way back has to work, too, and must leave nothing at 50.
    convert(50, 10);
    expectYards({ { 10, "ChuanWuScene" }, { 11, "ChuanWuScene" }, { 12, "UpgradeBuildingScene" } });
}

TEST_F(PortSceneTest, AMarkCallsToTheMissionsUntilThePlayerHasSeenThem)
{
    // The flag is static and outlives a test, so another one may have set it already.
    FightMode::areSeen = false;
    Ref<PortScene> port = show<PortScene>();
    Ref<Node> marks = PortMarks::create([](std::string_view) {});
    scene->addChild(marks);
    // Sets the level without telling of it. The mark has to follow the level itself, and only the
    // event further down counts as a new level.
    auto isMarkedAt = [&](int level) {
        constexpr int missions = 4;
        Global::player->setLevel(level);
        pass(1);
        return marks->getChildByTag(missions)->isVisible();
    };
    EXPECT_FALSE(isMarkedAt(9));
    // The missions open at level 10, so the mark is there at 10 and not at 9.
    EXPECT_TRUE(isMarkedAt(10));
    // Opening the screen is what marks the missions as seen, so the mark stays away at level 11.
    expectAnswer(*port, itemNamed(*port, Global::translate("activity_scene_title")), "ActivityScene");
    EXPECT_FALSE(isMarkedAt(11));
    constexpr int eventNewLevel = 2840;
    Global::player->setLevel(20);
    // A new level that is announced makes the missions unseen again.
    fire(eventNewLevel);
    EXPECT_TRUE(isMarkedAt(20));
}

TEST_F(PortSceneTest, ATipOnANewLevelLeadsToWhatHasOpened)
{
    constexpr int frameTag = 10000;
    Global::player->setLevel(50);
    Ref<PortScene> port = show<PortScene>();
    // Each level has a tip of its own, and each tip leads to one row. The row is given by the key
    // of its title.
    for (auto [level, row] : { std::pair(10, "challenge_scene_title"), { 30, "escortMaterial_title" }, { 50, "ruinsCity" },
             { 201, "equipmentChapter_title" } }) {
        auto number = make<engine::Integer>(level);
        fire(PlayerPushes::eventTip, number.get());
        tapOn(Global::translate("specific_level_tips_" + std::to_string(level)));
        play(0.7f);
        const Node* title = findNamed(*scene->getChildren().back(), Global::translate(row));
        ASSERT_TRUE(title) << row;
        // The frame lies beside the title in the same row, so it shows that the right row is
        // pointed out and not only that the list is open.
        EXPECT_TRUE(title->getParent()->getChildByTag(frameTag)) << row;
        // Without this, the screen would cover the next tip.
        scene->getChildren().back()->removeFromParent();
    }
}

TEST_F(PortSceneTest, WhatANewLevelHasOpenedIsToldOnceMoreToWhoHasLeftMeanwhile)
{
    const std::string text = Global::translate("specific_level_tips_50");
    Ref<PortScene> port = show<PortScene>();
    fire(PlayerPushes::eventTip, make<engine::Integer>(50).get());
    // The tip came while the first view was open, and the player left without an answer. The next
    // view tells it again, and the one after that must not.
    for (bool isTold : { true, false }) {
        port->removeFromParent();
        port = show<PortScene>();
        EXPECT_EQ(isShown(text), isTold);
    }
}

TEST_F(PortSceneTest, HidingATipLeavesTheOneThatHasComeMeanwhile)
{
    // Sends the tip for a level and returns the text it should show. The number lives only until
    // the call is over, so the view has to take its value at once.
    auto tell = [](int level) {
        fire(PlayerPushes::eventTip, make<engine::Integer>(level).get());
        return Global::translate("specific_level_tips_" + std::to_string(level));
    };
    Ref<PortScene> port = show<PortScene>();
    // The tip is sent while the arguments are worked out, so its text is there when the search
    // begins. The cross is found from the text by way of their common parent.
    const Node* cross = findNamed(*port, tell(10))->getParent()->getChildByPath({ PortTips::Buttons, PortTips::CloseButton });
    tap(cross->toWorld({ 20, 20 }));
    play(1);
    // The question about hiding the first tip is still open when the second one comes. The answer
    // belongs to the first, so the second has to stay.
    const std::string news = tell(50);
    tapOn("Confirm");
    play(1);
    EXPECT_TRUE(isShown(news));
}

TEST_F(PortSceneTest, AdviceThatWasHiddenStaysAwayAlsoWhenTheGameIsKilled)
{
    island().getBuildingByIndex(PortSite::commandCentre)->setLevel(30);
    Ref<PortScene> port = show<PortScene>();
    // Which advice is given depends on the state of the island, so the test takes the first one
    // that is shown.
    auto tip = std::ranges::find_if(PortTips::buildTips, [this](const auto& entry) { return isShown(Global::translate(entry.text)); });
    ASSERT_NE(tip, PortTips::buildTips.end());
    const std::string text = Global::translate(tip->text);
    const Node* cross = findNamed(*port, text)->getParent()->getChildByPath({ PortTips::Buttons, PortTips::CloseButton });
    tap(cross->toWorld({ 20, 20 }));
    play(1);
    tapOn("Confirm");
    play(1);
    EXPECT_FALSE(isShown(text));
    port->removeFromParent();
    // Reads the settings anew, so a choice that was kept only in memory would be lost here and the
    // advice would come back.
    engine::Settings::instance().reload(); // the game finds the same settings when it starts again
    port = show<PortScene>();
    EXPECT_FALSE(isShown(text));
}

TEST_F(PortSceneTest, AConvertedMineIsDrawnAnew)
{
    constexpr int metalMine = 15;
    constexpr int oilWell = 2;
    Ref<IslandScene> view = show<IslandScene>();
    auto before = GuideTarget::find("#site_15"); // each kind of mine has its own place and size
    make<BuildHandler>(1, metalMine)->covertBuild(oilWell);
    // The site keeps its number, and only the kind of the building on it changes.
    ASSERT_TRUE(runUntil([&] { return island().getBuildingByIndex(metalMine)->getSid() == oilWell; }));
    // Asks for the same site once more. An item that was left from the metal mine would still have
    // its old place.
    auto after = GuideTarget::find("#site_15");
    ASSERT_TRUE(before && after);
    EXPECT_NE(before->centre().x, after->centre().x);
}
