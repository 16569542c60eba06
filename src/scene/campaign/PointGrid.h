#pragma once

#include "engine/scene/Node.h"

#include <functional>
#include <string>
#include <vector>

// The points of a chapter, four in a row: their stars, which are open, and which comes next. New stars are stamped in.
class PointGrid : public engine::Node {
public:
    struct Point {
        int sid = 0;
        std::string picture;
        int stars = 0;
        bool isLocked = false; // until the one before is won
        bool isBeaten = false; // and can't be fought again for now
        bool isNext = false;
    };
    using Tapped = std::function<void(int sid)>;
    static constexpr float pitch = 139;

    static engine::Ref<PointGrid> create(Tapped tapped);
    void show(const std::vector<Point>& points);

private:
    engine::Ref<engine::Node> makeCell(const Point& point);
    void flush(engine::Node& cell, const Point& point);

    Tapped m_tapped;
    std::vector<engine::Ref<engine::Node>> m_cells;
    engine::Ref<engine::Node> m_marker;
};
