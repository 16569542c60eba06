#pragma once

#include "engine/widget/Switch.h"

#include <string>

using ControlSwitch = engine::Switch;

// The game's own switch, with a caption for either state. The handler hears each change.
engine::Ref<ControlSwitch> createControlSwitch(
    const std::string& onText, const std::string& offText, engine::Control::Handler handler, float fontSize = 28);
