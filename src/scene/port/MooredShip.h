#pragma once

#include "engine/scene/Node.h"

#include <string>
#include <vector>

// Ships of one kind that lie at a berth: their picture, which tells about them when it is tapped, and their number.
struct MooredShip {
    int sid = 0;
    int count = 0;
    std::string picture;
    engine::Point berth;

    // The picture goes into the menu. Returns all that is new, to be taken away again.
    std::vector<engine::Ref<engine::Node>> moor(engine::Node& menu, engine::Node& water) const;
    // Everything afloat rises and falls by itself.
    static void bob(engine::Node& node);
};
