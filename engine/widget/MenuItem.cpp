#include "engine/widget/MenuItem.h"

#include "engine/widget/MenuSoundHook.h"

namespace engine {

Ref<MenuItem> MenuItem::create(Handler handler) { return createNode<MenuItem>(std::move(handler)); }

bool MenuItem::init()
{
    setAnchorPoint(0.5f, 0.5f);
    return true;
}

bool MenuItem::init(Handler handler)
{
    m_handler = std::move(handler);
    return init();
}

void MenuItem::setEnabled(bool enabled) { m_enabled = enabled; }

void MenuItem::selected() { m_selected = true; }

void MenuItem::unselected() { m_selected = false; }

void MenuItem::activate(bool playsSound)
{
    if (!m_enabled || !m_handler)
        return;
    Ref<MenuItem> held(this);
    if (playsSound && MenuSoundHook::hook)
        MenuSoundHook::hook->playMenuEffect();
    m_handler(this);
}

} // namespace engine
