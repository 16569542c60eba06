#include "support/MoveAdapter.h"

#include "kit/random_kit.h"

using namespace engine;

MoveAdapter::MoveAdapter(Node& node)
    : m_node(node)
    , m_origin(node.getPosition())
{
    choose();
}

void MoveAdapter::choose()
{
    m_destination = myGetOneNewDesPos();
    m_legLength = (m_destination - m_node.getPosition()).length();
}

// Chooses a random point near one of the corners of a tilted rectangle around the first position.
Point MoveAdapter::myGetOneNewDesPos() const
{
    constexpr float diagonal = std::numbers::sqrt2_v<float> / 2;
    float a = randomBetween(4.8f, 7.2f) * (randomBelow(2) ? -1.f : 1.f);
    float b = randomBetween(9, 12) * (randomBelow(2) ? -1.f : 1.f);
    return m_origin + Point { (a - b) * diagonal, (a + b) * diagonal };
}

// Moves the node towards its destination. It is fastest halfway there.
void MoveAdapter::flushLocation2(float seconds)
{
    constexpr float maxSpeed = 12;
    constexpr float slowest = 0.3f;
    Point way = m_destination - m_node.getPosition();
    float distance = way.length();
    float left = m_legLength > 0 ? distance / m_legLength : 0;
    float step = maxSpeed * std::max(2 * (left < 0.5f ? left : 1 - left), slowest) * seconds;
    if (step >= distance)
        return choose();
    m_node.setPosition(m_node.getPosition() + way * (step / distance));
}
