#pragma once

#include "engine/layout/AnimationManager.h"
#include "engine/layout/SelectorResolver.h"

namespace engine {

struct Layout {
    Ref<Node> root; // never null: if the document can't be read, it is an empty node
    Ref<AnimationManager> animations;
};

// Makes nodes out of layout documents. README.md beside this file tells how they are written.
//
//   Ref<Node> panel = LayoutReader::read("award_pane.ccbi", this).root;
class LayoutReader {
public:
    // The owner has the functions that the document's buttons call. Without an owner they do nothing.
    static Layout read(const std::string& document, SelectorResolver* owner = nullptr);
};

} // namespace engine
