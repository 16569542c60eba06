#pragma once

#include "engine/action/Action.h"

namespace engine {

// These actions fade a node out in tiles, with all that it shows. Reversed, they fade it in. The node stays in tiles
// until the action stopGrid runs.
Ref<Action> fadeOutTiles(float duration, int columns, int rows); // begins at the lower left corner
Ref<Action> fadeOutDownTiles(float duration, int columns, int rows); // begins at the top
Ref<Action> stopGrid();

} // namespace engine
