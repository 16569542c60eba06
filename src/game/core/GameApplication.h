#pragma once

#include "engine/scene/Application.h"

// The game as the device starts, pauses and resumes it.
class GameApplication : public engine::Application {
public:
    bool applicationDidFinishLaunching() override;
    void applicationDidEnterBackground() override;
    void applicationWillEnterForeground() override;
};
