#pragma once

#include "engine/scene/Node.h"

#include <string>
#include <vector>

namespace engine {
class Sprite;
}

// A route on the map: a band of arrows that run from start to end, and a ship that travels along it by the
// clock. When the ship arrives, the line fires eventArrived and its owner takes it away.
class MovingLine : public engine::Node {
public:
    static constexpr int eventArrived = 1337;

    struct Ship {
        std::string framesFile;
        std::string framePrefix;
        engine::Node* parent = nullptr;
        int zOrder = 0;
        int frameCount = 32; // headings, clockwise from straight up
        bool turnsFinely = false;
    };
    static engine::Ref<MovingLine> createWithFileName_startPos_endPos_moveXSpeed(
        const std::string& file, engine::Point start, engine::Point end, float speed);
    // With a ship, which lies at this distance from the start until the first frame.
    static engine::Ref<MovingLine>
    createWithFileName_startPos_endPos_moveXSpeed_shipCurPos_shipSpeed_shipFileName_shipFrameNamePrefix_theParent_theZorder(
        const std::string& file, engine::Point start, engine::Point end, float speed, float shipDistance, float shipSpeed,
        const Ship& ship);
    void mySetAndAddTheShipWithFileName_FrameNamePrefix_theParent_theZorder(const Ship& ship);
    void removeTheShip();
    // Tells the owner that the ship has arrived; the owner then removes the line.
    void removeSelf();
    engine::Sprite* getShip() const { return m_ship.get(); }

    int getTheId() const { return m_id; }
    void setTheId(int id) { m_id = id; }
    void mySetTheLineColor(engine::Color3 color);
    void mySetTheMoveSpeedVec(engine::Point pointsPerSecond) { m_scrollSpeed = pointsPerSecond; }
    void mySetTheShipCurPos(float distance) { m_shipDistance = distance; }
    // For the owner's use; the ship itself goes by the clock.
    void mySetTheShipMoveSpeed(float pointsPerSecond) { m_shipSpeed = pointsPerSecond; }
    float getTheShipMoveSpeed() const { return m_shipSpeed; }

    bool myInitWithFileName_startPos_endPos(const std::string& file, engine::Point start, engine::Point end);
    void update(float seconds) override;

    // Seconds since the epoch; set right after create. The ship leaves the start at the one and reaches the end at the other.
    double startTime = 0;
    double endTime = 0;

private:
    void moveShip();

    int m_id = 0;
    float m_length = 0;
    float m_angle = 0; // counter-clockwise from the x axis
    engine::Size m_arrow;
    engine::Point m_scrollSpeed;
    engine::Point m_scroll;
    std::vector<engine::Ref<engine::Sprite>> m_segments;
    engine::Ref<engine::Node> m_shipHolder;
    engine::Ref<engine::Sprite> m_ship;
    float m_shipDistance = 0;
    float m_shipSpeed = 0;
};
