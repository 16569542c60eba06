#pragma once

#include "engine/action/Actions.h"
#include "engine/scene/Node.h"

// For rows that show what changes with the clock, the stocks or the server: fills the node in now and every half second
// from then on, as long as it is on stage.
inline void keepFresh(const engine::Ref<engine::Node>& node, std::function<void(engine::Node&)> fill)
{
    fill(*node);
    node->runAction(
        engine::repeatForever(engine::sequence(engine::delay(0.5f), engine::call([fill](engine::Node* shown) { fill(*shown); }))));
}
