#pragma once

#include "engine/scene/Scene.h"

#include <string>

// An empty screen that only says why the game can't start.
class StartFailure {
public:
    static engine::Ref<engine::Scene> scene(const std::string& reason);
};
