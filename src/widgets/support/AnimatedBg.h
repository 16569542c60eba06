#pragma once

#include "engine/scene/Node.h"

#include <string>

// A sea that can scroll without end. It consists of overlapping tiles, which all play the same waves, but start at
// different moments.
class AnimatedBg : public engine::Node {
public:
    // Returns null if the pictures of the waves are missing. With useOrigin, the first tile is placed at the origin,
    // otherwise the tiles are centred.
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
