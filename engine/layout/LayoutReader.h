#pragma once

#include "engine/layout/AnimationManager.h"
#include "engine/layout/SelectorResolver.h"

namespace engine {

// The nodes that a layout document has given, and its timelines.
struct Layout {
    Ref<Node> root; // never null: an empty node stands for a document that can't be read
    Ref<AnimationManager> animations;
};

// Makes nodes out of layout documents. README.md beside this file tells how they are written.
//
//   Ref<Node> panel = LayoutReader::read("award_pane.ccbi", this).root;
class LayoutReader {
public:
    // Buttons do what the owner knows under their names, and nothing without one.
    static Layout read(const std::string& document, SelectorResolver* owner = nullptr);
};

} // namespace engine
