#pragma once

#include "engine/base/Geometry.h"

#include <string>

// A message of the server that runs through a strip at the top of every screen.
class Marquee {
public:
    // The strip slides down from this place of the low design.
    static void show(const std::string& text, engine::Point place);
};
