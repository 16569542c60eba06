#pragma once

#include "engine/scene/Director.h"
#include "engine/scene/Scene.h"

#include <algorithm>

// The z order in which a new child of the running scene lies above all that is open there, but below dialogs and tips.
int zOnTop();

// Whether a page or a panel covers the main screen.
bool isMainScreenCovered();

// Whether a dialog or a pane waits for the player, on the running scene or on one of its screens.
bool isModalOpen();

// Whether a screen of this class lies on the running scene, even if another screen covers it.
template <class Screen> bool isOnStage()
{
    return std::ranges::any_of(engine::Director::instance().getRunningScene()->getChildren(),
        [](const engine::Ref<engine::Node>& child) { return engine::as<Screen>(child) != nullptr; });
}
