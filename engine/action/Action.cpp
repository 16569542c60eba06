#include "engine/action/Action.h"

#include "engine/base/Log.h"

#include <algorithm>
#include <limits>

namespace engine {

Ref<Action> Action::reverse() const
{
    check(false, "this action can't be reversed");
    return nullptr;
}

IntervalAction::IntervalAction(float duration)
    // The duration is never quite 0, since step divides by it.
    : m_duration(std::max(duration, std::numeric_limits<float>::epsilon()))
{
}

void IntervalAction::startWithTarget(Node* target)
{
    Action::startWithTarget(target);
    m_elapsed = 0;
    m_firstStep = true;
}

void IntervalAction::step(float seconds)
{
    // The first step shows the action's start, however long the frame before has taken.
    m_elapsed = m_firstStep ? 0 : m_elapsed + seconds;
    m_firstStep = false;
    update(std::clamp(m_elapsed / m_duration, 0.f, 1.f));
}

} // namespace engine
