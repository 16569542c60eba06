/*
 * Moves a node by a swing around its start position, scaled by the share that the caller derives
 * from the progress. The swing is either random within the strength or flips its sign with each
 * step. placeAt compares the node's position with the one it last set, so that movement from
 * elsewhere is kept.
 */
#include "support/Shake.h"

#include "engine/scene/Node.h"

using namespace engine;

namespace {
float randomWithin(float strength) { return static_cast<float>(drand48() * 2 - 1) * strength; }
} // namespace

cDPShake::cDPShake(float duration, float strengthX, float strengthY, bool isRandom)
    : Copying(duration)
    , m_strength { strengthX, strengthY }
    , m_isRandom(isRandom)
{
}

void cDPShake::startWithTarget(Node* target)
{
    IntervalAction::startWithTarget(target);
    m_start = m_placed = target->getPosition();
}

// If anything else moves the node meanwhile, such as another shake, the node returns to its moved position.
void cDPShake::placeAt(Point swing)
{
    m_start = m_start + (getTarget()->getPosition() - m_placed);
    m_placed = m_start + swing;
    getTarget()->setPosition(m_placed);
}

void cDPShake::shake(float share)
{
    Point swing = m_isRandom ? Point { randomWithin(m_strength.x), randomWithin(m_strength.y) } : m_strength;
    if (!m_isRandom)
        m_strength = m_strength * -1;
    placeAt(swing * share);
}

void cDPShake::stop()
{
    // An empty swing puts the node back on m_start before the action ends.
    placeAt({});
    IntervalAction::stop();
}
