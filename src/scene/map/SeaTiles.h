#pragma once

#include "support/AnimatedBg.h"

#include <map>

// The animated sea under the world map. One picture would be too large, so tiles lie only under the view and move along
// with it.
class SeaTiles {
public:
    explicit SeaTiles(engine::Node& map)
        : m_map(map)
    {
    }
    void cover(const engine::Rect& shown);

private:
    engine::Node& m_map;
    std::map<std::pair<int, int>, engine::Ref<AnimatedBg>> m_tiles;
};
