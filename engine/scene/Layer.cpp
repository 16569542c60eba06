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
    setAnchorIgnoredForPosition(true);
    setAnchorPoint(0.5f, 0.5f);
    setContentSize(Director::instance().getVisibleSize());
    return true;
}

void Layer::onEnter()
{
    if (isRunning())
        return;
    // Before the children, so that those of equal priority are asked before their parent.
    if (m_touchEnabled)
        registerWithTouchDispatcher();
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

void Layer::registerWithTouchDispatcher()
{
    if (m_touchMode == TouchMode::OneAtATime)
        touches().add(this, m_touchPriority, m_swallows);
    else
        touches().addAllAtOnce(this, m_touchPriority);
}

void Layer::takeTouches(int priority)
{
    setTouchMode(TouchMode::OneAtATime);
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
        registerWithTouchDispatcher();
    else
        touches().remove(this);
}

void Layer::registerAnew()
{
    if (!m_touchEnabled)
        return;
    setTouchEnabled(false);
    setTouchEnabled(true);
}

void Layer::setTouchPriority(int priority)
{
    if (m_touchPriority == priority)
        return;
    m_touchPriority = priority;
    registerAnew();
}

void Layer::setTouchMode(TouchMode mode)
{
    if (m_touchMode == mode)
        return;
    m_touchMode = mode;
    registerAnew();
}

void Layer::setTouchSwallowing(bool swallows)
{
    m_swallows = swallows;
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
