/*
 * Lets one finger press the items of a menu, slide from one to another and tap the one it leaves.
 * A touch is claimed only if it begins on an item; from then on m_selectedItem is the item under
 * the finger, or null between items. Only a touch that ends normally taps.
 */
#include "engine/widget/Menu.h"

namespace engine {

Ref<Menu> Menu::create(const MenuItems& items) { return createNode<Menu>(items); }

bool Menu::init()
{
    if (!Layer::init())
        return false;
    takeTouches(defaultTouchPriority);
    return true;
}

bool Menu::init(const MenuItems& items)
{
    if (!init())
        return false;
    for (const Ref<MenuItem>& item : items)
        if (item)
            addChild(item);
    return true;
}

bool Menu::isHit(const MenuItem& item, const Touch& touch)
{
    return item.isVisible() && item.isEnabled() && Rect { {}, item.getContentSize() }.contains(item.toNode(touch.getLocation()));
}

MenuItem* Menu::itemForTouch(const Touch& touch) const
{
    // Where items overlap, the first in the order of the children wins.
    for (const Ref<Node>& child : getChildren())
        if (auto* item = as<MenuItem>(child); item && isHit(*item, touch))
            return item;
    return nullptr;
}

Ref<MenuItem> Menu::unselectItem()
{
    // Emptied before the callback, so that unselected() finds no selected item. The returned
    // reference keeps the item alive for the caller.
    Ref<MenuItem> item = std::exchange(m_selectedItem, nullptr);
    if (item)
        item->unselected();
    return item;
}

bool Menu::ccTouchBegan(Touch& touch)
{
    if (m_touch || !m_enabled || !isVisibleWithAncestors())
        return false;
    MenuItem* item = itemForTouch(touch);
    if (!item)
        return false;
    m_touch = &touch;
    m_selectedItem = item;
    item->selected();
    return true;
}

void Menu::ccTouchMoved(Touch& touch)
{
    if (!isTracking(touch))
        return;
    MenuItem* item = itemForTouch(touch);
    // Without this, each small movement would unselect and select the same item again.
    if (item == m_selectedItem.get())
        return;
    unselectItem();
    m_selectedItem = item;
    if (item)
        item->selected();
}

void Menu::ccTouchEnded(Touch& touch)
{
    if (!isTracking(touch))
        return;
    // The press is over before tap() runs, because the tap may change or remove this menu.
    stopTracking();
    if (Ref<MenuItem> item = unselectItem())
        item->tap(touch.getLocation());
}

void Menu::ccTouchCancelled(Touch& touch)
{
    if (!isTracking(touch))
        return;
    stopTracking();
    unselectItem();
}

void Menu::cancelPress()
{
    if (Ref<Touch> touch = m_touch)
        ccTouchCancelled(*touch);
}

void Menu::setEnabled(bool enabled)
{
    m_enabled = enabled;
    if (!enabled)
        cancelPress();
}

void Menu::setTouchEnabled(bool enabled)
{
    if (!enabled)
        cancelPress(); // a menu that takes no touches isn't told how this one ends
    Layer::setTouchEnabled(enabled);
}

Ref<Node> Menu::removeChild(Node* child, bool cleanUp)
{
    // The touch goes on without a selected item, so the removed one can't be tapped when the
    // finger lifts.
    if (child && child == m_selectedItem.get())
        unselectItem();
    return Layer::removeChild(child, cleanUp);
}

void Menu::onExit()
{
    cancelPress();
    Layer::onExit();
}

} // namespace engine
