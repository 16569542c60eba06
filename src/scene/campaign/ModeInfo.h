#pragma once

#include <optional>
#include <string>

// Explains a mode in a pane: a title, and paragraphs that scroll where they are many.
struct ModeInfo {
    // The texts' keys are the prefix and a number, from 0 or 1 on, as far as there are any.
    // What they tell of a level, as %d, is this one.
    static void show(const std::string& titleKey, const std::string& prefix, std::optional<int> level = {});
};
