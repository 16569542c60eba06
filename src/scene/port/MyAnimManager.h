#pragma once

#include "engine/scene/Node.h"

// What rain (weather 1) adds to the particles. Other weather ignores these options.
struct WeatherOptions {
    engine::Node* rainDrops = nullptr; // node that gets the drops and the mist; null for none
    bool hasLightning = false;
};

// Shows the weather over a node: 1 is rain, 2 is snow, and 0 shows nothing.
class MyAnimManager {
public:
    static MyAnimManager* sharedAnimManager();
    void addWeatherEffect(int kind, engine::Node* node, int zOrder, const WeatherOptions& options = {});
};
