/*
 * Registers a layer with the touch and key dispatchers while it is on stage. The setters store the
 * wish in the layer and pass it on at once if the layer is running; otherwise onEnter passes on
 * what was stored, and onExit takes the layer out again.
 */
#include "engine/scene/Layer.h"

#include "engine/scene/Director.h"
#include "engine/touch/TouchDispatcher.h"

namespace engine {

namespace {
TouchDispatcher& touches() { return Director::instance().getTouchDispatcher(); }
KeyDispatcher& keys() { return Director::instance().getKeyDispatcher(); }
} // namespace

Ref<Layer> Layer::create() { return createNode<Layer>(); }

bool Layer::init()
{
    // The layer's lower left corner lies at its position, while scaling and turning still go about
    // its middle.
    setAnchorIgnoredForPosition(true);
    setAnchorPoint(0.5f, 0.5f);
    setContentSize(Director::instance().getVisibleSize());
    return true;
}

void Layer::onEnter()
{
    // A repeated call would otherwise add the handlers a second time.
    if (isRunning())
        return;
    // The layer is added before its children, since among equal priorities the handler added last is asked first.
    if (m_touchEnabled)
        touches().add(this, m_touchPriority, m_swallows);
    if (m_keypadEnabled)
        keys().add(this);
    Node::onEnter();
}

void Layer::onExit()
{
    if (m_touchEnabled)
        touches().remove(this);
    if (m_keypadEnabled)
        keys().remove(this);
    Node::onExit();
}

void Layer::takeTouches(int priority)
{
    // The priority is stored first, so that the registration made by setTouchEnabled uses it
    // already.
    setTouchPriority(priority);
    setTouchEnabled(true);
}

void Layer::setTouchEnabled(bool enabled)
{
    if (m_touchEnabled == enabled)
        return;
    m_touchEnabled = enabled;
    if (!isRunning())
        return;
    if (enabled)
        touches().add(this, m_touchPriority, m_swallows);
    else
        touches().remove(this);
}

void Layer::setTouchPriority(int priority)
{
    m_touchPriority = priority;
    if (isRunning())
        touches().setPriority(this, priority);
}

void Layer::setTouchSwallowing(bool swallows)
{
    m_swallows = swallows;
    if (isRunning())
        touches().setSwallows(this, swallows);
}

void Layer::setKeypadEnabled(bool enabled)
{
    if (m_keypadEnabled == enabled)
        return;
    m_keypadEnabled = enabled;
    if (!isRunning())
        return;
    if (enabled)
        keys().add(this);
    else
        keys().remove(this);
}

} // namespace engine
