/*
 * Places eight ray sprites around the upper right corner of the layer, all from one angle.
 * Scrolling changes m_angle within fixed limits, and updateTheSunLights then derives position and
 * opacity from it. The holder from init has to exist before the rays are made.
 */
#include "support/SunshineLayer.h"

#include "engine/base/Format.h"
#include "engine/draw/Sprite.h"

#include <algorithm>
#include <cmath>

using namespace engine;

namespace {

// Angles in radians
constexpr float startAngle = -1.221111f;
constexpr float largestAngle = -0.36633334f;
constexpr float smallestAngle = -1.57f;
constexpr float opaqueAngle = -1.0466666f;
constexpr float clearAngle = -1.3083333f;
constexpr float radii[] = { 205, 205, 290, 376, 437, 409, 461, 517 };
constexpr int rayZOrder = 100;

} // namespace

bool SunshineLayer::init()
{
    if (!Layer::init())
        return false;
    m_holder = Node::create();
    m_holder->setPosition(getContentSize().width, getContentSize().height);
    m_holder->setScale(0.7f);
    addChild(m_holder);
    return true;
}

void SunshineLayer::resetAndAddInitClouds()
{
    m_angle = startAngle;
    m_holder->removeAllChildren();
    m_rays.clear();
    for (std::size_t i = 1; i <= std::size(radii); ++i) {
        m_rays.push_back(Sprite::createWithSpriteFrameName(formatText("sun_shine_%d.png", i)));
        m_holder->addChild(m_rays.back(), rayZOrder);
    }
    updateTheSunLights();
}

Point SunshineLayer::getThePosOfSunLightsWithIndex_CurAngle(int index, float angle) const
{
    // The distance grows as the angle falls: at the start angle the factor is about 1.44, so a
    // radius of 205 becomes about 296. Within the limits of m_angle the factor stays positive.
    float radius = radii[index] * (-0.5f - angle * 10 / 6.28f);
    return { -radius * std::cos(angle), radius * std::sin(angle) };
}

void SunshineLayer::updateTheSunLights()
{
    // At the start angle this is about a third.
    float share = std::clamp((m_angle - clearAngle) / (opaqueAngle - clearAngle), 0.f, 1.f);
    for (std::size_t i = 0; i < m_rays.size(); ++i) {
        m_rays[i]->setPosition(getThePosOfSunLightsWithIndex_CurAngle(static_cast<int>(i), m_angle));
        m_rays[i]->setOpacity(static_cast<std::uint8_t>(share * 255));
    }
}

void SunshineLayer::moveTheLayerWithDeltaPos(Point step)
{
    // Scrolling by 35000 would be a full turn.
    m_angle = std::clamp(m_angle - step.x / 35000 * 2 * 3.1415f, smallestAngle, largestAngle);
    updateTheSunLights();
}
