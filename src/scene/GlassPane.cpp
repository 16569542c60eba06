/*
 * Builds a dimmed sheet that claims each touch and passes it on to the menus among its own
 * descendants. ccTouchBegan() looks for a menu that accepts the touch, and m_touch and
 * m_claimedMenu remember both until the touch ends or is cancelled. If no menu claimed it, its end
 * closes the pane in the way m_closeType says. Closing calls the handler first and takes the pane
 * off its parent afterwards.
 */
#include "scene/GlassPane.h"

#include "decor/isPressed.h"
#include "engine/draw/ColorLayer.h"
#include "engine/draw/NineSlice.h"
#include "engine/scene/Director.h"
#include "engine/scene/Scene.h"
#include "engine/text/Label.h"
#include "engine/widget/Menu.h"
#include "game/core/Global.h"
#include "scene/NodeTranslator.h"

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
    // By now init() has registered the pane with touchPriority, so the stronger priority has to be
    // set on the finished pane.
    auto pane = create(background);
    if (pane)
        pane->setTouchPriority(nextPanePriority);
    return pane;
}

bool GlassPane::init()
{
    if (!CustomLayer::init())
        return false;
    // Three screens wide and high, so that it covers the screen wherever the pane is moved to.
    Size visible = Director::instance().getVisibleSize();
    auto shade = ColorLayer::create({ 0, 0, 0, 128 }, visible.width * 3, visible.height * 3);
    // On a screen of 640 by 960, the shade measures 1920 by 2880 and starts at (-640, -960), which
    // leaves a whole screen to spare on each side. Its z order of -1 keeps it behind the
    // background and the content.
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
    // The handler or the removal may drop the last reference to the pane. This one keeps it alive
    // until the method is over.
    Ref<GlassPane> held(this);
    m_onClose(m_parameter.get());
    removeFromParent();
}

bool GlassPane::searchMenu(Node* node, Touch& touch)
{
    // The menus of one level come before all that lies deeper.
    for (const Ref<Node>& child : node->getChildren()) {
        auto* menu = as<Menu>(child);
        if (!menu || !menu->isVisible() || !menu->ccTouchBegan(touch))
            continue;
        // ccTouchBegan() has already started the press in this menu, so the search must stop here,
        // or a second menu could take the same touch.
        m_claimedMenu = menu;
        return true;
    }
    for (const Ref<Node>& child : node->getChildren())
        if (searchMenu(child.get(), touch))
            return true;
    return false;
}

bool GlassPane::ccTouchBegan(Touch& touch)
{
    // While a button is held, a second finger is swallowed: it never becomes m_touch, so its later
    // moves and its end have no effect. Otherwise the newer touch replaces the older one.
    if (m_claimedMenu && isPressed(*m_claimedMenu))
        return true;
    letGo();
    m_touch = &touch;
    searchMenu(this, touch);
    return true;
}

void GlassPane::ccTouchMoved(Touch& touch)
{
    if (Ref<Menu> menu = m_claimedMenu; menu && m_touch == &touch)
        menu->ccTouchMoved(touch);
}

void GlassPane::ccTouchCancelled(Touch& touch)
{
    if (m_touch != &touch)
        return;
    m_touch = nullptr;
    if (Ref<Menu> menu = std::exchange(m_claimedMenu, nullptr))
        menu->ccTouchCancelled(touch);
}

void GlassPane::ccTouchEnded(Touch& touch)
{
    if (m_touch != &touch)
        return;
    // Both fields are emptied before the menu acts. Its button may close the pane, and onExit()
    // would then cancel a touch that has just ended.
    m_touch = nullptr;
    if (Ref<Menu> menu = std::exchange(m_claimedMenu, nullptr)) {
        menu->ccTouchEnded(touch);
        return;
    }
    if (m_closeType == CloseAtOnce)
        close();
    // m_closing lets the motion start only once. A second tap during it would otherwise lead to a
    // second close() and call the handler twice.
    if (m_closeType == ZoomOut && !std::exchange(m_closing, true))
        NodeTranslator::transZoomOut(this, { this, &GlassPane::close });
}

// What fills the screen has no other sign that it can be closed. The strip hides the foot of the screen below it.
void GlassPane::onEnter()
{
    CustomLayer::onEnter();
    // The pane can enter the stage more than once, so the tag tells whether the strip is there
    // already.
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
    // A pane that leaves in the middle of a press cancels it, so that the menu doesn't wait for an
    // end.
    letGo();
    CustomLayer::onExit();
}

void GlassPane::letGo()
{
    // ccTouchCancelled() empties m_touch, so this reference keeps the touch alive during the call.
    if (Ref<Touch> touch = m_touch)
        ccTouchCancelled(*touch);
}
