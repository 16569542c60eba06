#pragma once

#include "engine/scene/Node.h"

#include <optional>
#include <string>

// What a tutorial points to. A step says it in words, and it is looked for on the running screen: so a step fits both
// designs, and still fits when a layout has changed.
struct GuideTarget {
    // The topmost screen's
    static constexpr const char* closeButton = "#close";
    // A control that has no text of its own is found by this name, written with # in front.
    static void name(const std::string& name, engine::Node& control);

    // Where it lies in the picture: the control with that name, or the one with the text of that key on it or beside it.
    // None while it can't be tapped.
    static std::optional<engine::Rect> find(const std::string& target);
};
