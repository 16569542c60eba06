#pragma once

#include "engine/scene/Node.h"

#include <functional>
#include <string>
#include <vector>

// The points of a chapter, four in a row, with their stars and locks. New stars are stamped in.
class PointGrid : public engine::Node {
public:
    struct Point {
        int sid = 0;
        std::string picture;
        int stars = 0;
        bool isLocked = false; // the player hasn't won the point before this one
        bool isBeaten = false; // won already, and closed to further fights for now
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
