#pragma once

#include "engine/scene/Node.h"

#include <string>
#include <vector>

// Ships of one kind at a berth: a picture that tells about them when it is tapped, and their number.
struct MooredShip {
    int sid = 0;
    int count = 0;
    std::string picture;
    engine::Point berth;

    // Adds the ships' picture to the menu and their number to the water. Returns the new nodes, so that the caller can
    // remove them.
    std::vector<engine::Ref<engine::Node>> moor(engine::Node& menu, engine::Node& water) const;
    static void bob(engine::Node& node);
};
