/*
 * Sets a node to its starting place plus a swing at each update, and back to that place on stop.
 */
#include "support/Shake.h"

#include "engine/scene/Node.h"

#include <cstdlib>

using namespace engine;

namespace {
float randomWithin(float strength)
{
    // drand48 yields 0 up to but not including 1, so 0.75 with strength 10 gives 5.
    return static_cast<float>(drand48() * 2 - 1) * strength;
}
}

cDPShake::cDPShake(float duration, float strengthX, float strengthY, bool isRandom)
    : Copying(duration)
    , m_strength { strengthX, strengthY }
    , m_isRandom(isRandom)
{
}

void cDPShake::startWithTarget(Node* target)
{
    IntervalAction::startWithTarget(target);
    m_start = target->getPosition();
}

void cDPShake::shake(float share)
{
    Point swing = m_isRandom ? Point { randomWithin(m_strength.x), randomWithin(m_strength.y) } : m_strength;
    // Turns the next swing round: strength 6 at a share of 0.5 gives +3, and the following step
    // goes to the negative side.
    if (!m_isRandom)
        m_strength = m_strength * -1;
    getTarget()->setPosition(m_start + swing * share);
}

void cDPShake::stop()
{
    getTarget()->setPosition(m_start);
    IntervalAction::stop();
}
