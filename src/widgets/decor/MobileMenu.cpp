/*
 * Tells a tap from a drag and moves a node along with the finger. A touch starts a frame counter;
 * enough frames or enough movement makes askDelegate() ask for permission to drag. Both ways to
 * finish a touch go through endPress(), which frees the static state shared by all these menus for
 * the next touch.
 */
#include "decor/MobileMenu.h"

using namespace engine;

namespace {
constexpr float dragDistance = 4;
constexpr int dragFrames = 20;
} // namespace

bool MobileMenu::ccTouchBegan(Touch& touch)
{
    if (clickOnce)
        return false;
    m_start = m_last = toNode(touch.getLocation());
    m_dragging = false;
    if (!Menu::ccTouchBegan(touch))
        return false;
    clickOnce = true;
    scheduleUpdateCount = 0;
    scheduleUpdate();
    return true;
}

void MobileMenu::askDelegate()
{
    Ref<CCMenuDelegate> delegate = m_delegate.lock();
    m_dragging = delegate && delegate->menuBeganActivate(this);
}

void MobileMenu::update(float)
{
    // Tests for equality, so that holding the finger still asks the delegate only once per touch.
    if (++scheduleUpdateCount == dragFrames && !m_dragging)
        askDelegate();
}

void MobileMenu::ccTouchMoved(Touch& touch)
{
    if (!isTracking(touch))
        return;
    Point point = toNode(touch.getLocation());
    // Asks again at each move during a drag, so the delegate can withdraw its permission.
    if ((point - m_start).length() > dragDistance || m_dragging)
        askDelegate();
    if (!m_dragging)
        return;
    Menu::ccTouchMoved(touch);
    Point step = point - m_last;
    m_last = point;
    auto* node = as<Node>(getMoveObject());
    if (!node)
        return;
    node->setPosition(node->getPosition() + step);
    m_last = toNode(touch.getLocation()); // calculated again, since toNode depends on the menu's position, which may have changed
}

void MobileMenu::endPress()
{
    clickOnce = false;
    scheduleUpdateCount = 0;
    unscheduleUpdate();
    if (!std::exchange(m_dragging, false))
        return;
    if (Ref<CCMenuDelegate> delegate = m_delegate.lock())
        delegate->menuEndActivate(this);
}

void MobileMenu::ccTouchEnded(Touch& touch)
{
    if (!isTracking(touch))
        return;
    // Saved first, because endPress() clears the flag, and a drag must not activate the item.
    bool dragged = m_dragging;
    stopTracking();
    Ref<MenuItem> item = unselectItem();
    endPress();
    if (item && !dragged)
        item->tap(touch.getLocation());
}

void MobileMenu::ccTouchCancelled(Touch& touch)
{
    if (!isTracking(touch))
        return;
    Menu::ccTouchCancelled(touch);
    endPress();
}
