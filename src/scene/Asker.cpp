#include "scene/Asker.h"

#include "scene/OnTop.h"
#include "scene/PopupScreen.h"
#include "scene/SlidingScreen.h"

using namespace engine;

namespace {

// Its last motion takes a moment.
bool isLeaving(Node& node)
{
    const auto* screen = as<SlidingScreen>(&node);
    const auto* popup = as<PopupScreen>(&node);
    return (screen && screen->isClosing()) || (popup && popup->isClosing());
}

} // namespace

Asker::Asker()
    : m_screen(screenOnTop())
{
}

bool Asker::isThere() const { return m_screen && m_screen->isRunning() && !isLeaving(*m_screen.get()); }
