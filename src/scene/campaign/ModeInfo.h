#pragma once

#include <optional>
#include <string>

// Explains a mode in a pane, with a title, and paragraphs that scroll if there are many.
struct ModeInfo {
    // The texts' keys are `prefix` and a number, from 0 or 1 up to the last that exists. `level` takes the place of %d in
    // them.
    static void show(const std::string& titleKey, const std::string& prefix, std::optional<int> level = {});
};
