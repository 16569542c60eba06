#pragma once

namespace engine {
class Node;
}

// Makes the arrows beside pages that can be turned sway and pulse, so that the player notices them.
void swayArrows(engine::Node& back, engine::Node& forward);
