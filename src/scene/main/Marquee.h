#pragma once

#include "engine/base/Geometry.h"

#include <string>

namespace engine {
class Node;
}

// A message of the server that runs through a strip over the main screen, as soon as no page covers it.
class Marquee {
public:
    // The strip unrolls downwards from this place of the low design.
    static void show(engine::Node& mainScene, const std::string& text, engine::Point place);
};
