#pragma once

#include "engine/scene/Scene.h"

#include <string>

// Says on an empty screen why the game can't start.
class StartFailure {
public:
    static engine::Ref<engine::Scene> scene(const std::string& reason);
};
