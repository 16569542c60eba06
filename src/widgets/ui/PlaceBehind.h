#pragma once

#include "engine/scene/Node.h"

// Places a node to the right of another one, whose position is its left edge.
inline void placeBehind(engine::Node& node, const engine::Node& before, float gap = 8)
{
    node.setPositionX(before.getPositionX() + before.getContentSize().width + gap);
}
