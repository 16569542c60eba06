/*
 * Follows a single touch from press to release and reports it to subclasses through hooks and to
 * others through handlers. m_touch is the shared state: it is set when a touch is claimed, and
 * every ending goes through letGo, which clears it.
 */
#include "engine/widget/Control.h"

namespace engine {

bool Control::init()
{
    if (!Layer::init())
        return false;
    setAnchorIgnoredForPosition(false);
    takeTouches(defaultTouchPriority);
    return true;
}

void Control::addHandler(ControlEvent event, Handler handler) { m_handlers.emplace_back(event, std::move(handler)); }

void Control::send(ControlEvent event)
{
    // The control and the copied list outlast the loop, even if a handler releases the control or
    // adds another handler.
    Ref<Control> held(this);
    for (const auto& [wanted, handler] : std::vector(m_handlers))
        if (wanted == event)
            handler(this, event);
}

void Control::setEnabled(bool enabled)
{
    if (m_enabled == enabled)
        return;
    m_enabled = enabled;
    if (!enabled)
        cancelPress();
    stateChanged();
}

void Control::setTouchEnabled(bool enabled)
{
    if (!enabled)
        cancelPress(); // without touches, the control wouldn't hear that this one ends
    Layer::setTouchEnabled(enabled);
}

void Control::cancelPress()
{
    // The local reference keeps the touch alive while letGo clears m_touch.
    if (Ref<Touch> touch = m_touch)
        ccTouchCancelled(*touch);
}

bool Control::isHit(const Touch& touch) const { return Rect { {}, getContentSize() }.contains(toNode(touch.getLocation())); }

bool Control::ccTouchBegan(Touch& touch)
{
    if (m_touch || !m_enabled || !isVisibleWithAncestors() || !isHit(touch))
        return false;
    m_touch = &touch;
    stateChanged();
    held(touch);
    send(ControlEvent::TouchDown);
    return true;
}

void Control::ccTouchMoved(Touch& touch)
{
    if (m_touch == &touch)
        dragged(touch);
}

void Control::letGo(Touch& touch, bool inside)
{
    // After cancelPress, the dispatcher may still send the end of the touch; it is ignored here.
    if (m_touch != &touch)
        return;
    // Cleared first, so that stateChanged finds isHeld() false.
    m_touch = nullptr;
    stateChanged();
    released(touch, inside);
    if (inside)
        send(ControlEvent::TouchUpInside);
}

void Control::ccTouchEnded(Touch& touch) { letGo(touch, isHit(touch)); }

void Control::ccTouchCancelled(Touch& touch) { letGo(touch, false); }

void Control::onExit()
{
    cancelPress();
    Layer::onExit();
}

} // namespace engine
