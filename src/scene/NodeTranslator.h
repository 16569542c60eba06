#pragma once

#include "engine/base/Callback.h"

namespace engine {
class Node;
}

// How panels open and close. Each motion keeps all touches away for about as long as it lasts, and calls
// back when it is over (with the node, if the function takes one).
class NodeTranslator {
public:
    using Done = engine::Callback<engine::Node*>;

    static void transUp(engine::Node* node, const Done& done = {}); // in, from below the screen
    static void transDown(engine::Node* node, const Done& done = {}); // out
    static void transLeft(engine::Node* node, const Done& done = {}); // in, from the right by its own width
    static void transLeftOut(engine::Node* node, const Done& done = {});
    static void transLeftOutview(engine::Node* node, const Done& done = {}); // a nudge
    static void transRightOutview(engine::Node* node, const Done& done = {});
    static void transZoomHeightIn(engine::Node* node, int height, const Done& done = {});
    static void transZoomIn(engine::Node* node, const Done& done = {});
    static void transZoomOut(engine::Node* node, const Done& done = {});
};
