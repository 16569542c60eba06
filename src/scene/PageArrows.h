#pragma once

namespace engine {
class Node;
}

// Lets an arrow sway by `way` points to the right and back.
void swayArrow(engine::Node& arrow, float way);
// Makes the arrows beside pages that can be turned sway and pulse, so that the player notices them.
void swayArrows(engine::Node& back, engine::Node& forward);
