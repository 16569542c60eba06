#pragma once

#include "engine/base/Geometry.h"
#include "engine/base/Object.h"

#include <string>
#include <vector>

// The animations of the water around a ship in battle
class ShipWaveEffect : public engine::Object {
public:
    struct Effect {
        std::string animation;
        engine::Point place; // the effect's place relative to the ship
    };
    std::vector<Effect>& getUpEffects() { return m_upEffects; }
    std::vector<Effect>& getDownEffects() { return m_downEffects; }
    int getUpRotate() const { return m_upRotate; }
    void setUpRotate(int upRotate) { m_upRotate = upRotate; }
    int getDownRotate() const { return m_downRotate; }
    void setDownRotate(int downRotate) { m_downRotate = downRotate; }
    bool getIsFlipX() const { return m_isFlipX; }
    void setIsFlipX(bool isFlipX) { m_isFlipX = isFlipX; }
    bool getIsFlipY() const { return m_isFlipY; }
    void setIsFlipY(bool isFlipY) { m_isFlipY = isFlipY; }

private:
    std::vector<Effect> m_upEffects; // drawn in front of the ship
    std::vector<Effect> m_downEffects; // drawn behind the ship
    int m_upRotate = 0; // rotation of m_upEffects in degrees
    int m_downRotate = 0;
    bool m_isFlipX = false;
    bool m_isFlipY = false;
};
