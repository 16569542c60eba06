#pragma once

#include "support/MovingLine.h"

#include <map>

namespace client {
class IoBuffer;
}

// Fleets under way on the world map, each a ship on its route.
class FleetLines {
public:
    explicit FleetLines(engine::Node& map)
        : m_map(map)
    {
    }
    // A route that is known already is replaced; one that has been sailed to its end goes.
    void updateTheMovingLinesWithData(client::IoBuffer* buffer);
    // Does nothing with the lines of others.
    void remove(const MovingLine* line);
    const std::map<int, engine::Ref<MovingLine>>& getLines() const { return m_lines; }

private:
    void remove(int id);

    engine::Node& m_map;
    std::map<int, engine::Ref<MovingLine>> m_lines; // by id
};
