#include "dialogs/GlassPane.h"

#include "decor/IsPressed.h"
#include "dialogs/NodeTranslator.h"
#include "dialogs/OnTop.h"
#include "engine/draw/ColorLayer.h"
#include "engine/draw/NineSlice.h"
#include "engine/scene/Director.h"
#include "engine/scene/Scene.h"
#include "engine/text/Label.h"
#include "engine/touch/TapSeries.h"
#include "engine/widget/Menu.h"
#include "engine/widget/MenuItem.h"
#include "engine/widget/Scroller.h"
#include "game/core/Global.h"

#include <algorithm>

using namespace engine;

namespace {
constexpr int touchPriority = -10000;
constexpr int nextPanePriority = -100001;
constexpr int hintTag = 7301;
} // namespace

Ref<GlassPane> GlassPane::create(const std::string& background, CloseHandler onClose, Ref<Object> parameter)
{
    auto pane = createNode<GlassPane>();
    if (!pane)
        return nullptr;
    pane->setbackGroundImage(background);
    pane->m_onClose = std::move(onClose);
    pane->m_parameter = std::move(parameter);
    return pane;
}

Ref<GlassPane> GlassPane::createNextPane(const std::string& background)
{
    auto pane = create(background);
    if (pane)
        pane->setTouchPriority(nextPanePriority);
    return pane;
}

bool GlassPane::init()
{
    if (!CustomLayer::init())
        return false;
    // The shade is three screens wide and high, so that it covers the screen wherever the pane is moved to.
    Size visible = Director::instance().getVisibleSize();
    auto shade = ColorLayer::create({ 0, 0, 0, 128 }, visible.width * 3, visible.height * 3);
    shade->setPosition(-visible.width, -visible.height);
    addChild(shade, -1);
    takeTouches(touchPriority);
    return true;
}

void GlassPane::setbackGroundImage(const std::string& frame)
{
    if (frame.empty())
        return;
    auto background = NineSlice::createWithSpriteFrameName(frame);
    background->setContentSize(Size { 640, 960 });
    background->setAnchorPoint(0, 0);
    addChild(background);
}

void GlassPane::close()
{
    Ref<GlassPane> held(this);
    m_onClose(m_parameter.get());
    removeFromParent();
}

void GlassPane::zoomOut()
{
    if (beginClosing())
        NodeTranslator::transZoomOut(this, { this, &GlassPane::close });
}

// Offers a touch to the menus and lists on the pane, since the pane takes the touch before they could.
bool GlassPane::offer(Node& node, Touch& touch)
{
    auto isList = [](const Ref<Node>& child) {
        auto* list = as<Scroller>(child);
        return list && list->isTouchEnabled();
    };
    // First the direct children of a node get the touch, then those that lie deeper.
    for (const Ref<Node>& child : node.getChildren()) {
        auto* layer = as<Layer>(child);
        if (!layer || !layer->isVisible() || !(as<Menu>(child) || isList(child)) || !layer->ccTouchBegan(touch))
            continue;
        m_claimed = layer;
        return true;
    }
    return std::ranges::any_of(node.getChildren(), [&](const Ref<Node>& child) { return !isList(child) && offer(*child, touch); });
}

bool GlassPane::ccTouchBegan(Touch& touch)
{
    // The notice of a title can open over a pane. By priority, its buttons would get the touch after the pane.
    auto isNotice = [](const Ref<CustomLayer>& layer) { return layer->isModal() && layer->isVisible() && !as<GlassPane>(layer); };
    if (std::ranges::any_of(layersAbove(*this), isNotice))
        return false;
    if (m_claimed && isPressed(*m_claimed))
        return true;
    letGo();
    m_touch = &touch;
    offer(*this, touch);
    return true;
}

void GlassPane::ccTouchMoved(Touch& touch)
{
    if (Ref<Layer> claimed = m_claimed; claimed && m_touch == &touch)
        claimed->ccTouchMoved(touch);
}

void GlassPane::ccTouchCancelled(Touch& touch)
{
    if (m_touch != &touch)
        return;
    m_touch = nullptr;
    if (Ref<Layer> claimed = std::exchange(m_claimed, nullptr))
        claimed->ccTouchCancelled(touch);
}

void GlassPane::ccTouchEnded(Touch& touch)
{
    if (m_touch != &touch)
        return;
    m_touch = nullptr;
    if (Ref<Layer> claimed = std::exchange(m_claimed, nullptr)) {
        claimed->ccTouchEnded(touch);
        return;
    }
    const bool isNew = Director::instance().getTime() - m_openedAt < TapSeries::habit; // the tap was meant for what lay here before
    if (m_closeType == TapsDoNothing || isNew || !MenuItem::noteTap(touch.getLocation()))
        return;
    m_closeType == CloseAtOnce ? close() : zoomOut();
}

// A pane that fills the screen shows a strip at its foot that says "tap to close", since nothing else tells the player so.
void GlassPane::onEnter()
{
    CustomLayer::onEnter();
    m_openedAt = Director::instance().getTime();
    if (m_closeType != ZoomOut || !as<Scene>(getParent()) || getChildByTag(hintTag))
        return;
    constexpr float height = 48;
    float width = getContentSize().width;
    auto strip = ColorLayer::create({ 0, 0, 0, 235 }, width, height);
    auto hint = Label::create(Global::translate("tap_to_close"), "Helvetica", 22);
    hint->setPosition(width / 2, height / 2);
    strip->addChild(hint);
    addChild(strip, 0, hintTag);
}

void GlassPane::onExit()
{
    letGo();
    CustomLayer::onExit();
}

void GlassPane::letGo()
{
    if (Ref<Touch> touch = m_touch)
        ccTouchCancelled(*touch);
}
