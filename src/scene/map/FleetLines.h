#pragma once

#include "scene/map/MovingLine.h"

#include <map>

namespace client {
class IoBuffer;
}

// The fleets under way on the world map: each is a ship that moves along its route.
class FleetLines {
public:
    explicit FleetLines(engine::Node& map)
        : m_map(map)
    {
    }
    // Reads routes from the server. A route replaces the former route with its id; a route that has ended is removed.
    void updateTheMovingLinesWithData(client::IoBuffer* buffer);
    // Removes the line from the map if it is one of `getLines`.
    void remove(const MovingLine* line);
    void clear();
    const std::map<int, engine::Ref<MovingLine>>& getLines() const { return m_lines; }

private:
    void remove(int id);

    engine::Node& m_map;
    std::map<int, engine::Ref<MovingLine>> m_lines;
};
