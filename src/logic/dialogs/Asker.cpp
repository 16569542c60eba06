/*
 * Tells whether the screen that asked a question is still there, by walking from a node up through
 * its parents and looking for a layer that is closing.
 */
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
    return screen && !isLeft(*screen);
}

bool isLeft(const Node& page)
{
    const Node* screen = &page;
    for (const Node* node = &page; node; node = node->getParent()) {
        const auto* layer = as<const CustomLayer>(node);
        if (layer && layer->isClosing())
            return true;
        // Ends up as the outermost layer that isn't the main screen, or as the page itself where
        // there is none.
        if (layer && !layer->isMainScreen())
            screen = node;
    }
    return !page.isRunning() || CustomLayer::isLeaving(*screen);
}
