#include "ui/GuideLayer.h"

#include "client/ChangeListenerList.h"
#include "decor/CCScrollMenu.h"
#include "engine/scene/Director.h"
#include "engine/touch/TapSeries.h"
#include "engine/touch/TouchDispatcher.h"

using namespace engine;

bool GuideLayer::init()
{
    client::eventBus().addListener(this);
    return Layer::init();
}

void GuideLayer::setRect(const Rect& hole)
{
    forgetTouch();
    m_hole = hole;
}

bool GuideLayer::ccTouchBegan(Touch& touch)
{
    setTouchSwallowing(true);
    if (!m_isTouchEnable || isHoleTouched())
        return true;
    m_touch = &touch;
    m_startPoint = touch.getLocation();
    if (!isHoleTouched())
        return true;
    // The touch also reaches the button in the hole, and moving the finger a little doesn't end the press.
    CCScrollMenu::setIsMoved(false);
    setTouchSwallowing(false);
    TapSeries::instance().end(); // the tutorial has pointed at the button, so the tap is meant for it
    return true;
}

void GuideLayer::ccTouchEnded(Touch& touch)
{
    if (m_touch.get() != &touch)
        return;
    forgetTouch();
    if (!m_isTouchEnable)
        return;
    bool isInHole = m_hole.contains(touch.getLocation());
    if (!m_isFullTouch && !isInHole)
        Director::instance().getTouchDispatcher().takeFromOthers(touch, this);
    if (m_isFullTouch)
        TapSeries::instance().press(*this); // whoever taps on through the texts doesn't mean the button that lies below the last one
    if (m_isFullTouch || (isInHole && m_hole.contains(m_startPoint)))
        m_listener();
}

void GuideLayer::ccTouchCancelled(Touch& touch)
{
    if (m_touch.get() == &touch)
        forgetTouch();
}

void GuideLayer::change(Object*, int code)
{
    if (code == eventForgetTouch)
        forgetTouch();
}

void GuideLayer::onEnter()
{
    Layer::onEnter();
    ++layersOnStage;
}

void GuideLayer::onExit()
{
    --layersOnStage;
    forgetTouch();
    Layer::onExit();
}

void GuideLayer::forgetTouch()
{
    if (std::exchange(m_touch, nullptr))
        CCScrollMenu::setIsMoved(true);
}
