#pragma once

#include "engine/base/Callback.h"

namespace engine {
class Node;
}

// Moves panels as they open and close. Each motion keeps all touches away for about as long as it lasts, and then calls the given
// function (with the node, if the function takes one).
class NodeTranslator {
public:
    using Done = engine::Callback<engine::Node*>;

    static void transUp(engine::Node* node, const Done& done = {}); // moves the node in from below the screen
    static void transDown(engine::Node* node, const Done& done = {}); // moves the node out of the screen, downwards
    static void transLeft(engine::Node* node, const Done& done = {}); // moves the node in from the right, by its own width
    static void transLeftOut(engine::Node* node, const Done& done = {});
    static void transLeftOutview(engine::Node* node, const Done& done = {}); // nudges the node to the left, by a tenth of its width
    static void transRightOutview(engine::Node* node, const Done& done = {});
    static void transZoomHeightIn(engine::Node* node, int height, const Done& done = {});
    static void transZoomIn(engine::Node* node, const Done& done = {});
    static void transZoomOut(engine::Node* node, const Done& done = {});
};
