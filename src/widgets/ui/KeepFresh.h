#pragma once

#include "engine/action/Actions.h"
#include "engine/scene/Node.h"

// Calls fill with the node at once, and again every half second while the node is on stage. For rows whose content
// changes with time or with the player's stocks.
inline void keepFresh(const engine::Ref<engine::Node>& node, std::function<void(engine::Node&)> fill)
{
    fill(*node);
    node->runAction(
        engine::repeatForever(engine::sequence(engine::delay(0.5f), engine::call([fill](engine::Node* shown) { fill(*shown); }))));
}
