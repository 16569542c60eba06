#pragma once

#include "engine/scene/Node.h"

#include <string>
#include <vector>

namespace engine {
class Sprite;
}

// A route on the map: moving arrows from start to end, and a ship that sails along them. When the ship arrives, the
// line fires eventArrived, and its owner has to remove it.
class MovingLine : public engine::Node {
public:
    static constexpr int eventArrived = 1337;

    struct Ship {
        std::string framesFile;
        std::string framePrefix;
        engine::Node* parent = nullptr;
        int zOrder = 0;
        int frameCount = 32; // number of pictures of the ship; they show it from all sides, clockwise, the first one heading up
        bool turnsFinely = false;
    };
    static engine::Ref<MovingLine> createWithFileName_startPos_endPos_moveXSpeed(
        const std::string& file, engine::Point start, engine::Point end, float speed);
    // Makes a route with a ship. In the first frame, the ship is shipDistance points from the start.
    static engine::Ref<MovingLine>
    createWithFileName_startPos_endPos_moveXSpeed_shipCurPos_shipSpeed_shipFileName_shipFrameNamePrefix_theParent_theZorder(
        const std::string& file, engine::Point start, engine::Point end, float speed, float shipDistance, float shipSpeed,
        const Ship& ship);
    void mySetAndAddTheShipWithFileName_FrameNamePrefix_theParent_theZorder(const Ship& ship);
    void removeTheShip();
    // Fires eventArrived, upon which the owner removes this line.
    void removeSelf();
    engine::Sprite* getShip() const { return m_ship.get(); }

    int getTheId() const { return m_id; }
    void setTheId(int id) { m_id = id; }
    void mySetTheLineColor(engine::Color3 color);
    void mySetTheMoveSpeedVec(engine::Point pointsPerSecond) { m_scrollSpeed = pointsPerSecond; }
    void mySetTheShipCurPos(float distance) { m_shipDistance = distance; }
    // The line itself doesn't use this speed: the ship's position depends on startTime and endTime.
    void mySetTheShipMoveSpeed(float pointsPerSecond) { m_shipSpeed = pointsPerSecond; }
    float getTheShipMoveSpeed() const { return m_shipSpeed; }

    bool myInitWithFileName_startPos_endPos(const std::string& file, engine::Point start, engine::Point end);
    void update(float seconds) override;

    // When the ship leaves the start and reaches the end, in seconds since 1970. Set both right after creating the
    // line.
    double startTime = 0;
    double endTime = 0;

private:
    void moveShip();

    int m_id = 0;
    float m_length = 0;
    float m_angle = 0; // in degrees, counter-clockwise from the x axis
    engine::Size m_arrow;
    engine::Point m_scrollSpeed;
    engine::Point m_scroll;
    std::vector<engine::Ref<engine::Sprite>> m_segments;
    engine::Ref<engine::Node> m_shipHolder;
    engine::Ref<engine::Sprite> m_ship;
    float m_shipDistance = 0;
    float m_shipSpeed = 0;
};
