#pragma once

namespace engine {
class Node;
}

// Makes a mark move up and down, so that the player notices it. Does nothing if the mark is null or already moving.
void bobMark(engine::Node* mark);
