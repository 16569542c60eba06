#include "dialogs/Asker.h"

#include "dialogs/CustomLayer.h"
#include "dialogs/OnTop.h"

using namespace engine;

Asker::Asker()
    : m_screen(screenOnTop())
{
}

bool Asker::isThere() const
{
    Ref<Node> screen = m_screen.lock();
    auto* layer = as<CustomLayer>(screen);
    return screen && screen->isRunning() && !(layer && layer->isClosing()) && !CustomLayer::isLeaving(*screen);
}
