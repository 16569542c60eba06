#pragma once

#include "engine/scene/Director.h"
#include "engine/scene/Scene.h"

#include <vector>

class CustomLayer;

// What lies open on the running scene. Screens, panels, panes and dialogs are CustomLayers; the busy ring, the tutorial, battles,
// banners and toasts aren't.

// The z order in which a new child of the running scene lies above all that is open there, battles too, but below dialogs and panes.
int zOnTop();

// The page, panel or main screen that the player is on. Dialogs and panes over it don't count, nor do screens that are closing.
engine::Node* screenOnTop();

// Whether another screen covers the main screen. Dialogs and panes don't count, nor do pages that lie on the main screen itself.
bool isMainScreenCovered();

// Whether anything at all is open over the main screen.
bool isAnythingOpen();

// Whether a dialog or a pane waits for the player, on the running scene or on one of its screens.
bool isModalOpen();

// The layers that lie above a screen, the lowest first.
std::vector<engine::Ref<CustomLayer>> layersAbove(const CustomLayer& screen);

// The screen of this class that lies on the running scene, even if another one covers it; null if there is none.
template <class Screen> Screen* onStage()
{
    if (const engine::Scene* scene = engine::Director::instance().getRunningScene())
        for (const engine::Ref<engine::Node>& child : scene->getChildren())
            if (auto* screen = engine::as<Screen>(child))
                return screen;
    return nullptr;
}
