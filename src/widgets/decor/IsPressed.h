#pragma once

#include "engine/widget/MenuItem.h"

#include <algorithm>

// Whether the player is pressing the node or a button inside it.
inline bool isPressed(const engine::Node& node)
{
    const auto* item = engine::as<const engine::MenuItem>(&node);
    return (item && item->isSelected())
        || std::ranges::any_of(node.getChildren(), [](const engine::Ref<engine::Node>& child) { return isPressed(*child); });
}
