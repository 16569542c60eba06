#pragma once

#include "engine/base/Values.h"
#include "engine/scene/Node.h"

#include <string_view>

// Calls `change` with each visible node of a tree that has a colour. A node whose user object is the text given as `skip`
// is left out with its descendants; with the text given as `skipChildren`, only the descendants are left out.
template <class Change>
void forEachColored(engine::Node* node, const Change& change, std::string_view skip = {}, std::string_view skipChildren = {})
{
    if (!node->isVisible())
        return;
    auto* text = node->getUserObject<engine::String>();
    auto isMarked = [text](std::string_view mark) { return text && !mark.empty() && text->value == mark; };
    if (isMarked(skip))
        return;
    if (node->hasColor())
        change(*node);
    if (isMarked(skipChildren))
        return;
    for (const engine::Ref<engine::Node>& child : node->getChildren())
        forEachColored(child.get(), change, skip, skipChildren);
}
