/*
 * Closes the sliding screens, popups and panes of the running scene, then tells the listeners to
 * show the sea and jump to the cell.
 */
#include "scene/map/SeaWay.h"

#include "engine/scene/Director.h"
#include "engine/scene/Scene.h"
#include "game/main/MainRequests.h"
#include "scene/GlassPane.h"
#include "scene/PopupScreen.h"
#include "scene/SlidingScreen.h"
#include "scene/map/WorldScene.h"

#include <vector>

using namespace engine;

void leadToSea(int cell)
{
    auto open = Director::instance().getRunningScene()->getChildren();
    // Walks over a copy, since closing a node may change the scene's list of children; the
    // references keep the nodes alive meanwhile.
    for (const Ref<Node>& node : std::vector<Ref<Node>>(open.begin(), open.end())) {
        if (auto* screen = as<SlidingScreen>(node))
            screen->close();
        else if (auto* popup = as<PopupScreen>(node))
            popup->close();
        else if (auto* pane = as<GlassPane>(node))
            pane->close();
    }
    Global::globalListenerList->change(nullptr, MainRequests::eventWorld);
    Global::globalListenerList->changeI(nullptr, WorldScene::eventJump, cell);
}
