#pragma once

#include "engine/base/Object.h"

#include <string_view>

// A screen that code below the screens can open: it registers itself under its name with Delegating<Screen>.
class Openable {
public:
    virtual ~Openable() = default;
    // Called once, on a new object: initialises it and puts it on the stage, or lets it go.
    virtual void open(engine::Object* parameter) = 0;
};

// False where there is no such screen, which the log tells.
bool openScreen(std::string_view className, engine::Object* parameter = nullptr);
