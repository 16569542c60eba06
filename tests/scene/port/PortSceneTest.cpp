#include "scene/port/PortScene.h"
#include "game/building/BuildHandler.h"
#include "game/task/GuideTarget.h"
#include "sample/role/Player.h"
#include "scene/AnimationLayer.h"
#include "scene/port/IslandScene.h"
#include "stage/PlayerStage.h"

#include <algorithm>

using engine::make;
using engine::MenuItem;
using engine::Node;
using engine::Ref;

namespace {

constexpr int tradeHouse = 1; // sites
constexpr int warehouse = 3;

class PortSceneTest : public PlayerStage {
protected:
    Island& island() const { return *Global::player->getIsland(); }
    template <class View> Ref<View> show()
    {
        Ref<View> view = View::create();
        director.getRunningScene()->addChild(view);
        pass(1);
        return view;
    }
    static std::vector<Ref<MenuItem>> itemsBelow(const Node& node)
    {
        std::vector<Ref<MenuItem>> items;
        for (const Ref<Node>& child : node.getChildren()) {
            if (auto* item = engine::as<MenuItem>(child))
                items.emplace_back(item);
            std::ranges::copy(itemsBelow(*child), std::back_inserter(items));
        }
        return items;
    }
    // Once all that has been asked is answered or given up
    void expectTouchesWork()
    {
        constexpr float longestRequest = 11;
        pass(longestRequest);
        EXPECT_FALSE(AnimationLayer::instance()->isVisible());
    }
    static long countBars(const HomeView& view)
    {
        constexpr int barZOrder = 999;
        return std::ranges::count_if(view.getMap()->getChildren(), [](const Ref<Node>& child) { return child->getZOrder() == barZOrder; });
    }
};

} // namespace

// Whatever is tapped leads somewhere or says why not, and the next tap works.
TEST_F(PortSceneTest, EveryPlaceAnswersAtEveryLevel)
{
    for (int level : { 1, 10, 25, 30 }) {
        Global::player->setLevel(level);
        island().getBuildingByIndex(Island::commandSite)->setLevel(level);
        for (const Ref<HomeView>& view : { Ref<HomeView>(show<PortScene>()), Ref<HomeView>(show<IslandScene>()) }) {
            std::vector<Ref<MenuItem>> items = itemsBelow(*view->getMap());
            ASSERT_GT(items.size(), 15u);
            for (const Ref<MenuItem>& item : items) {
                if (!item->isVisible())
                    continue;
                item->activate();
                pass(0.7f);
                auto scene = director.getRunningScene();
                std::vector<Ref<Node>> opened(scene->getChildren().begin(), scene->getChildren().end());
                for (const Ref<Node>& node : opened)
                    if (node != view)
                        node->removeFromParent();
            }
            view->removeFromParent();
        }
    }
    expectTouchesWork();
}

TEST_F(PortSceneTest, AfterALostConnectionOneBarIsLeftForTheJobThatGoesOn)
{
    Ref<PortScene> port = show<PortScene>();
    make<BuildHandler>(Building::Money, tradeHouse)->upgradeBuild();
    make<BuildHandler>(Building::Warehouse, warehouse)->upgradeBuild();
    ASSERT_TRUE(runUntil(
        [&] { return island().getBuildingByIndex(tradeHouse)->isUpgrading() && island().getBuildingByIndex(warehouse)->isUpgrading(); }));
    pass(0.1f);
    EXPECT_EQ(countBars(*port), 2);
    make<BuildHandler>(Building::Warehouse, warehouse)->accelerateBuild();
    game.server.dropConnections(); // whether the order has arrived or not
    Ref<Player> before = Global::player;
    ASSERT_TRUE(runUntil([&] { return Global::player != before; }));
    pass(0.5f);
    long running
        = std::ranges::count_if(island().getBuildingArray(), [](const Ref<Building>& building) { return building->isUpgrading(); });
    EXPECT_EQ(countBars(*port), running);
    expectTouchesWork();
}

// Three places, whatever stands there: a shipyard at 52 and a refit yard at 50 are converted ones.
TEST_F(PortSceneTest, EachYardHasOnePlace)
{
    Ref<PortScene> port = show<PortScene>();
    auto yards = [&] {
        std::vector<int> shown;
        for (int site : { 10, 11, 12, 50, 51, 52 })
            if (port->getBuildItem(site))
                shown.push_back(site);
        return shown;
    };
    EXPECT_EQ(yards(), (std::vector { 10, 11, 12 }));
    Building& yard = *island().getBuildingByIndex(10);
    yard.setIndex(50);
    Global::globalListenerList->changeO(nullptr, BuildHandler::eventConverted, &yard);
    EXPECT_EQ(yards(), (std::vector { 11, 12, 50 }));
}

TEST_F(PortSceneTest, AConvertedMineIsDrawnAnew)
{
    constexpr int metalMine = 15;
    constexpr int oilWell = 2;
    Ref<IslandScene> view = show<IslandScene>();
    auto before = GuideTarget::find("#site_15"); // each kind has a place and a size of its own
    make<BuildHandler>(1, metalMine)->covertBuild(oilWell);
    ASSERT_TRUE(runUntil([&] { return island().getBuildingByIndex(metalMine)->getSid() == oilWell; }));
    auto after = GuideTarget::find("#site_15");
    ASSERT_TRUE(before && after);
    EXPECT_NE(before->centre().x, after->centre().x);
}
