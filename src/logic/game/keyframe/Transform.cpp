/*
 * Steps a track through its keyframes. Each run() looks up the current keyframe and calls the hook
 * that fits it; m_current, left from the previous step, tells whether the track had already begun.
 */
#include "game/keyframe/Transform.h"

#include "engine/base/Log.h"

Transform::Transform(const Transform& other)
    : Object(other)
    , m_delayTime(other.m_delayTime)
    , m_startTime(other.m_startTime)
    , m_showNode(other.m_showNode)
    , m_current(other.m_current)
{
    for (const auto& keyframe : other.m_keyframes)
        m_keyframes.emplace_back(engine::as<TransInfoItem>(keyframe->copy()));
}

void Transform::setShowNode(const engine::Ref<engine::Node>& node)
{
    if (!node)
        engine::logWarning("置空了~~~~~~");
    m_showNode = node;
}

// A second call would add the start again. With start 1000 and delay 200, a keyframe at 500 moves
// to 1700.
void Transform::init(std::int64_t start)
{
    m_startTime = start + m_delayTime;
    for (const auto& keyframe : m_keyframes)
        keyframe->setTime(keyframe->getTime() + m_startTime);
}

int Transform::resetCurrentFrame(std::int64_t now)
{
    m_current = -1;
    for (const auto& keyframe : m_keyframes) {
        if (keyframe->getTime() > now)
            break;
        ++m_current;
    }
    return m_current;
}

PlayState Transform::run(std::int64_t now)
{
    // Read before resetCurrentFrame overwrites m_current.
    bool hadBegun = hasBegun();
    int current = resetCurrentFrame(now);
    if (current < 0)
        return Waiting;
    if (!hadBegun)
        transBegin();
    // With a single keyframe, or after a late step, transBegin and transOver come in the same
    // call.
    if (current + 1 == static_cast<int>(m_keyframes.size())) {
        transOver();
        return Finished;
    }
    transform(now);
    return Running;
}

float Transform::getTimeRate(std::int64_t now, std::int64_t t0, std::int64_t t1)
{
    // If t0 equals t1, one of these two returns applies, so the division never gets a zero.
    if (now <= t0)
        return 0;
    if (now >= t1)
        return 1;
    return static_cast<float>(now - t0) / static_cast<float>(t1 - t0);
}
