#pragma once

#include "engine/scene/Application.h"

// The device calls these functions when it starts, pauses and resumes the game.
class GameApplication : public engine::Application {
public:
    bool applicationDidFinishLaunching() override;
    void applicationDidEnterBackground() override;
    void applicationWillEnterForeground() override;
};
