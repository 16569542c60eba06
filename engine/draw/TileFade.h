#pragma once

#include "engine/action/Action.h"

namespace engine {

// Fades a node, with all that it shows, out in tiles. Reversed, it fades in. The node stays in tiles until
// stopGrid.
Ref<Action> fadeOutTiles(float duration, int columns, int rows); // from the lower left corner on
Ref<Action> fadeOutDownTiles(float duration, int columns, int rows); // from the top down
Ref<Action> stopGrid();

} // namespace engine
