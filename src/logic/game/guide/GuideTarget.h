#pragma once

#include "engine/scene/Node.h"

#include <optional>
#include <string>

// What a tutorial points to. A step names its target in words, and the target is looked for on the running screen. So a
// step fits all screen heights, and still fits when a layout has changed.
struct GuideTarget {
    // The target that means the topmost screen's close button
    static constexpr const char* closeButton = "#close";
    // Names a control that has no text of its own. A step writes "#" before this name.
    static void name(const std::string& name, engine::Node& control);

    // Returns where the target lies on the screen: the control with that name, or the control on or beside which the text
    // of that key stands. Returns nothing if the target can't be tapped.
    static std::optional<engine::Rect> find(const std::string& target);
};
