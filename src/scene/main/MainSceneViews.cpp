// The main screen's three views, of which one shows at a time: the port, the island and the world map

#include "engine/draw/Sprite.h"
#include "engine/widget/MenuItemSprite.h"
#include "game/core/Global.h"
#include "game/core/Tell.h"
#include "game/guide/GuideTarget.h"
#include "sample/role/Player.h"
#include "scene/main/HeadPanel.h"
#include "scene/main/MainScene.h"
#include "scene/main/ShortcutList.h"
#include "scene/map/WorldScene.h"
#include "scene/port/IslandScene.h"
#include "scene/port/PortScene.h"

using namespace engine;

namespace {

// The tabs have the tags 4 to 6 and the titles 1 to 3 in the same menu. A view's tab is therefore
// firstTab + view and its title view + 1.
constexpr int firstTab = 4; // tag of the first tab in the viewMenu of mainUI.ccbi

// A View is used as the index, so the rows must keep the order of its values. The z orders are
// negative to put the views beneath children of the main screen at 0 or above.
constexpr struct {
    const char* tab; // how the name of the tab's picture begins
    const char* title;
    const char* purpose;
    int zOrder;
} views[] = {
    { "hud_port", "main_scene_port", "management_port", -10 },
    { "hud_island", "main_scene_island", "build_resources", -10 },
    { "hud_world", "main_scene_world", "search_attack_enemy", -5 },
};

} // namespace

Ref<Node> MainScene::makeView(View view)
{
    Ref<Node> scene;
    if (view == Port)
        scene = PortScene::create();
    else if (view == Island_)
        scene = IslandScene::create();
    else
        scene = WorldScene::create();
    addChild(scene, views[view].zOrder);
    if (auto* world = as<WorldScene>(scene))
        world->createLocationArrow();
    return scene;
}

void MainScene::makeViewTitles()
{
    GuideTarget::name("world", *part({ viewMenu, firstTab + World }));
    for (int view = 0; view < 3; ++view) {
        auto label = Label::create(Global::translate(views[view].title), "Helvetica", 32);
        label->setAnchorPoint(0.5f, 0);
        label->setPosition(100, 10);
        part({ viewMenu, view + 1 })->addChild(label);
    }
}

// A view is made when it is first shown and is then kept hidden, so that coming back to it doesn't
// build it again.
void MainScene::showView(View view)
{
    bool isNew = !m_views[view];
    if (isNew)
        m_views[view] = makeView(view);
    // There is no map to update until the world has been shown once, so the switch between port
    // and island skips this block until then.
    if (auto* world = as<WorldScene>(m_views[World])) {
        world->setLocationArrowVisible(view == World);
        // A new map has missed earlier news of the folded shortcut list, so the present state is
        // sent out once more. A map that was there before is refreshed instead.
        if (view == World && isNew)
            Global::globalListenerList->changeI(nullptr, ShortcutList::eventFolded, m_shortcuts->getQuickListState());
        else if (view == World)
            world->flushWorldScene();
    }
    // Updates the view, title and tab together. For the world, with index 2, title 3 shows and tab
    // 6 gets hud_world_s.png, while tabs 4 and 5 go back to their plain pictures. Views that
    // haven't been made yet are skipped.
    for (int other = 0; other < 3; ++other) {
        bool isShown = other == view;
        if (m_views[other])
            m_views[other]->setVisible(isShown);
        setShown({ viewMenu, other + 1 }, isShown);
        auto* tab = m_root->getChildByPath<MenuItemSprite>({ viewMenu, firstTab + other });
        // The open tab keeps its look when a finger slips off it.
        tab->setNormalImage(Sprite::createWithSpriteFrameName(std::string(views[other].tab) + (isShown ? "_s.png" : ".png")));
        if (isShown)
            tab->selected();
        else
            tab->unselected();
    }
    setShown({ headPanel }, view != World);
    placeFloatingNodes();
    // Fired last, so that listeners find the map visible and the floating nodes in place.
    if (view == World)
        fire(eventWorldShown);
}

void MainScene::openPanel(View view)
{
    showView(view);
    addPromptMsg(Global::translate(views[view].purpose));
}
