/*
 * Moves seven copies of one picture through the same sweep, each a seventh of it ahead of the one
 * before. They share one clock, m_time: init() makes the rays and poses them at once, and after
 * onEnter() each update() advances the clock and poses them anew.
 */
#include "scene/officer/LightRays.h"

#include <cmath>

using namespace engine;

namespace {

constexpr int count = 7;
constexpr float sweepTime = 4.2f;

// Rotation and skew of a ray, after so many seconds of its sweep
struct Pose {
    float time;
    float rotation;
    float skew;
};
constexpr Pose poses[] = { { 0, -21, -66 }, { 1.3f, -10, -35 }, { 2.9f, 10, 35 }, { sweepTime, 21, 66 } };

void place(Sprite& ray, float time)
{
    // The search skips the first and last pose, so `next` has a pose before it and falls back to
    // the last one. At 2.1 seconds it is the pose at 2.9, and the share is 0.8 / 1.6 = 0.5:
    // rotation 0.
    const Pose* next = std::ranges::find_if(poses + 1, std::end(poses) - 1, [time](const Pose& pose) { return time < pose.time; });
    const Pose& last = *(next - 1);
    float share = (time - last.time) / (next->time - last.time);
    ray.setRotation(std::lerp(last.rotation, next->rotation, share));
    ray.setSkew(std::lerp(last.skew, next->skew, share), 0);
    // Each ray is brightest in the middle of its sweep.
    float brightness = 1 - std::abs(time / sweepTime * 2 - 1);
    ray.setOpacity(static_cast<std::uint8_t>(std::lerp(80.f, 255.f, brightness)));
}

} // namespace

bool LightRays::init()
{
    for (int i = 0; i < count; ++i) {
        auto ray = Sprite::createWithSpriteFrameName("yellow_triangle.png");
        ray->setAnchorPoint(0.5f, 0);
        ray->setScale(1.8f, 1.5f);
        addChild(ray);
        m_rays.push_back(ray);
    }
    update(0);
    return Node::init();
}

void LightRays::onEnter()
{
    Node::onEnter();
    scheduleUpdate();
}

void LightRays::update(float seconds)
{
    m_time = std::fmod(m_time + seconds, sweepTime);
    for (std::size_t i = 0; i < m_rays.size(); ++i)
        place(*m_rays[i], std::fmod(m_time + sweepTime * static_cast<float>(i) / count, sweepTime));
}
