#pragma once

#include "engine/scene/Node.h"

#include <string>

// An endless sea: overlapping tiles that all play the same waves, each from its own moment, and that
// re-enter on the other side when the sea scrolls.
class AnimatedBg : public engine::Node {
public:
    // The sheet's texture is the one of the sea frames. The first tile lies at the origin where one is used.
    static engine::Ref<AnimatedBg> createWithFileName_CoveredSize(
        const std::string& sheet, engine::Size coveredSize, bool useOrigin = false, engine::Point origin = {});
    bool myInitWithFileName_CoveredSize(const std::string& sheet, engine::Size coveredSize, bool useOrigin, engine::Point origin);

    void mySetTheMoveSpeedVec(engine::Point pointsPerSecond) { m_speed = pointsPerSecond; }
    void update(float seconds) override;

    int getColumnCount() const { return m_columns; }
    int getRowCount() const { return m_rows; }

private:
    engine::Size m_step;
    engine::Point m_first;
    int m_columns = 0;
    int m_rows = 0;
    engine::Point m_speed;
};
