#pragma once

#include "engine/scene/Director.h"
#include "engine/scene/Scene.h"

// The z order in which a new child of the running scene lies above all that is open there, but below dialogs and tips.
int zOnTop();

// Whether a page or a panel covers the main screen.
bool isMainScreenCovered();

// Whether anything at all is open over the main screen.
bool isAnythingOpen();

// Whether a dialog or a pane waits for the player, on the running scene or on one of its screens.
bool isModalOpen();

// The screen of this class that lies on the running scene, even if another one covers it; null if there is none.
template <class Screen> Screen* onStage()
{
    if (const engine::Scene* scene = engine::Director::instance().getRunningScene())
        for (const engine::Ref<engine::Node>& child : scene->getChildren())
            if (auto* screen = engine::as<Screen>(child))
                return screen;
    return nullptr;
}
