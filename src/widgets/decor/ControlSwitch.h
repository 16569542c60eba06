#pragma once

#include "engine/widget/Switch.h"

#include <string>

using ControlSwitch = engine::Switch;

// Makes a switch in the game's style, with a text for "on" and one for "off". The handler is called at each change.
engine::Ref<ControlSwitch> createControlSwitch(
    const std::string& onText, const std::string& offText, engine::Control::Handler handler, float fontSize = 28);
