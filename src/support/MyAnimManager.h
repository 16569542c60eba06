#pragma once

#include "engine/scene/Node.h"

// Rain on the window pane, for weather 1 only.
struct WeatherOptions {
    engine::Node* rainDrops = nullptr; // what the drops and the mist lie on, as a rule the scene
    bool hasLightning = false;
};

// Puts the weather on a scene: 1 is rain, 2 snow, 0 fair.
class MyAnimManager {
public:
    static MyAnimManager* sharedAnimManager();
    void addWeatherEffect(int kind, engine::Node* node, int zOrder, const WeatherOptions& options = {});
};
