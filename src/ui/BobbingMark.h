#pragma once

namespace engine {
class Node;
}

// Has a mark bob, to draw the player's eye. One that moves already is left alone, and so is null.
void bobMark(engine::Node* mark);
