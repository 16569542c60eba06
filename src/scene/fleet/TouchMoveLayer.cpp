/*
 * Turns the drags that MobileMenu reports into exchanges between places. Each place gets a menu
 * that moves it; menuBeganActivate marks the nearest other place as target, and menuEndActivate
 * puts the node back and tells the delegate. The nodes thus never trade places, only their
 * contents do, which is the delegate's work. In m_dragged and m_target, 0 stands for none, so no
 * place may have the tag 0.
 */
#include "scene/fleet/TouchMoveLayer.h"

#include "engine/action/Actions.h"
#include "engine/draw/NineSlice.h"
#include "ui/BuildScrollView.h"

using namespace engine;

namespace {

constexpr int menuTag = 9;
constexpr int pickedFrame = 100;
constexpr int targetFrame = 101;
constexpr float reach = 100;
constexpr int beforeAllOthers = -99999;

// Does nothing if the node already has a frame with this tag, so each step of a drag may call it.
// A margin of 30 makes the frame stand out by 15 on every side.
void frameNode(Node& node, const char* picture, int tag, float margin, int zOrder)
{
    if (node.getChildByTag(tag))
        return;
    auto frame = NineSlice::createWithSpriteFrameName(picture);
    Size size = node.getContentSize();
    frame->setContentSize(size.width + margin, size.height + margin);
    frame->setPosition(size.width / 2, size.height / 2);
    node.addChild(frame, zOrder, tag);
}

// Swings around the normal size ever more weakly for 0.56 seconds and ends at exactly 1.
ActionRef bounce()
{
    return sequence(scaleTo(0.1f, 1.05f), scaleTo(0.1f, 0.95f), scaleTo(0.08f, 1.03f), scaleTo(0.08f, 0.97f), scaleTo(0.06f, 1.01f),
        scaleTo(0.06f, 0.99f), scaleTo(0.08f, 1));
}

} // namespace

bool TouchMoveLayer::init(Node* page, int firstTag, TouchMoveDelegate* delegate)
{
    if (!Layer::init())
        return false;
    // Puts this layer before other takers of touches, so that during a drag ccTouchBegan can claim
    // every further finger.
    takeTouches(beforeAllOthers);
    m_page = page;
    m_delegate = delegate;
    for (int tag = firstTag; tag < firstTag + places; ++tag) {
        Node* place = page->getChildByTag(tag);
        // The homes are read only once, so the page must have its places in position before this.
        m_homes[tag] = place->getPosition();
        Ref<MenuItemSprite> area = BuildScrollView::createMenuItem(place);
        area->setHandler([delegate = m_delegate, tag](Object*) {
            if (delegate)
                delegate->tapPlace(tag);
        });
        auto menu = MobileMenu::createWithItem(area);
        menu->setMoveObject(place);
        menu->setMenuDelegate(this);
        place->addChild(menu, 0, menuTag);
    }
    return true;
}

// MobileMenu asks this when a drag begins and at each of its steps. A drag that has begun goes on, even if its place
// has been emptied.
bool TouchMoveLayer::menuBeganActivate(MobileMenu* menu)
{
    auto* place = as<Node>(menu->getMoveObject());
    if (!place || !m_delegate || (place->getTag() != m_dragged && !m_delegate->isMovable(place->getTag())))
        return false;
    // Only the first step of a drag finds 0 here, so pickUp is called once for each drag.
    if (std::exchange(m_dragged, place->getTag()) == 0)
        m_delegate->pickUp();
    frameNode(*place, "guide_click_border.png", pickedFrame, 30, 100);
    place->setZOrder(100);
    int target = 0;
    float nearest = reach;
    // Of two places at distances of 80 and 60, the second becomes the target; at 100 or more there
    // is none.
    for (auto [tag, home] : m_homes)
        if (const float distance = (place->getPosition() - home).length(); tag != m_dragged && distance < nearest) {
            nearest = distance;
            target = tag;
        }
    showTarget(target);
    return true;
}

void TouchMoveLayer::showTarget(int tag)
{
    if (tag == m_target)
        return;
    if (m_target)
        m_page->getChildByTag(m_target)->removeChildByTag(targetFrame);
    if (tag)
        frameNode(*m_page->getChildByTag(tag), "highlighted_kuang.png", targetFrame, 0, 0);
    m_target = tag;
}

void TouchMoveLayer::menuEndActivate(MobileMenu*)
{
    if (!m_dragged)
        return;
    // Saved first, because showTarget(0) resets m_target.
    int target = m_target;
    int dragged = std::exchange(m_dragged, 0);
    showTarget(0);
    Node* place = m_page->getChildByTag(dragged);
    place->removeChildByTag(pickedFrame);
    place->setPosition(m_homes.at(dragged));
    place->setZOrder(0);
    // The place can have been emptied during the drag; then there is nothing to exchange.
    if (!m_delegate || !m_delegate->isMovable(dragged))
        return;
    // Also called with 0, so that the delegate learns of a drop beside all places.
    m_delegate->exchangeNode(target, dragged);
    if (!target)
        return;
    m_page->getChildByTag(target)->runAction(bounce());
    // After the exchange the place may hold nothing, and then it doesn't bounce.
    if (m_delegate->isMovable(dragged))
        place->runAction(bounce());
}
