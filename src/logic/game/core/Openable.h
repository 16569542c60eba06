#pragma once

#include "engine/base/Object.h"

#include <string_view>

// Base class of screens that game code can open by name, without including them. Delegating<Screen> registers a screen
// under its name.
class Openable {
public:
    virtual ~Openable() = default;
    // Called once on a new screen: initialises it and shows it, or lets it go if it can't be shown.
    virtual void open(engine::Object* parameter) = 0;
};

// Opens the screen that is registered under this name. If there is none, writes a log line and returns false.
bool openScreen(std::string_view className, engine::Object* parameter = nullptr);
