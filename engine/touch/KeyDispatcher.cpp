/*
 * Keeps weak references to the handlers and, on back(), calls those that still live, from the last
 * added to the first.
 */
#include "engine/touch/KeyDispatcher.h"

#include <algorithm>

namespace engine {

void KeyDispatcher::add(KeyHandler* handler)
{
    // A handler that is added again moves to the end and isn't called twice.
    remove(handler);
    m_handlers.emplace_back(handler);
}

void KeyDispatcher::remove(KeyHandler* handler)
{
    std::erase_if(m_handlers, [handler](const Weak<KeyHandler>& other) { return !other || other == handler; });
}

void KeyDispatcher::back()
{
    // A copy, since a handler may add or remove others while it is called.
    auto round = m_handlers;
    for (auto listener = round.rbegin(); listener != round.rend(); ++listener) {
        // Skips a handler that another one has just removed.
        bool listens
            = std::any_of(m_handlers.begin(), m_handlers.end(), [&](const Weak<KeyHandler>& other) { return other == listener->get(); });
        Ref<KeyHandler> held = listener->lock();
        if (held && listens)
            held->keyBackClicked();
    }
}

} // namespace engine
