#include "decor/ScrollView.h"

#include "decor/CCScrollMenu.h"

#include <ranges>
#include <typeinfo>

using namespace engine;

Ref<ScrollView> ScrollView::create(Size viewSize, const Ref<Node>& container) { return createNode<ScrollView>(viewSize, container); }

bool ScrollView::isRegistered(const Layer* entry) const
{
    return std::any_of(m_registered.begin(), m_registered.end(), [entry](const Ref<Layer>& other) { return other.get() == entry; });
}

// Menus are offered touches from the last entry to the first: scroll menus in the order of their touch priorities, then
// all other menus. A list may have thousands, so the search begins at the end, where a new scroll menu usually belongs.
std::vector<Ref<Layer>>::iterator ScrollView::placeFor(const Menu& menu)
{
    auto* scrollMenu = as<const CCScrollMenu>(&menu);
    if (!scrollMenu)
        return m_registered.begin();
    auto place = m_registered.end();
    for (auto entry = m_registered.end(); entry != m_registered.begin();) {
        --entry;
        auto* other = as<CCScrollMenu>(*entry);
        if (!other && as<Control>(*entry))
            continue;
        if (!other || other->getHandlePriority() >= scrollMenu->getHandlePriority())
            break;
        place = entry;
    }
    return place;
}

void ScrollView::registerMenuDelegate(Menu* menu)
{
    if (!menu || isRegistered(menu))
        return;
    menu->setTouchEnabled(false);
    m_registered.emplace(placeFor(*menu), menu);
}

void ScrollView::registerControlDelegate(Control* control)
{
    if (!control || isRegistered(control))
        return;
    control->setTouchEnabled(false);
    m_registered.emplace_back(control);
}

void ScrollView::unregister(Layer* entry)
{
    // If the removed menu or control handles a touch now, that touch is cancelled: it would never hear of the touch's end.
    for (Claim* claim : { &m_menu, &m_control })
        if (claim->owner && claim->owner.get() == entry) {
            Claim ended = std::exchange(*claim, {});
            ended.owner->ccTouchCancelled(*ended.touch);
        }
    std::erase_if(m_registered, [entry](const Ref<Layer>& other) { return other.get() == entry; });
}

void ScrollView::registerMenuRecursively(Node* node, bool withControls)
{
    for (const Ref<Node>& child : node->getChildren())
        if (auto* menu = as<Menu>(child))
            registerMenuDelegate(menu);
        else if (auto* control = as<Control>(child); control && withControls)
            registerControlDelegate(control);
        else
            registerMenuRecursively(child.get(), withControls);
}

void ScrollView::unregisterMenuRecursively(Node* node, bool withControls)
{
    for (const Ref<Node>& child : node->getChildren())
        if (as<Menu>(child) || (withControls && as<Control>(child)))
            unregister(as<Layer>(child));
        else
            unregisterMenuRecursively(child.get(), withControls);
}

template <class Kind> void ScrollView::offer(Touch& touch, Claim& claim)
{
    if (claim.owner)
        return;
    const auto registered = m_registered;
    for (const Ref<Layer>& entry : registered | std::views::reverse)
        if (as<Kind>(entry) && entry->isRunning() && entry->ccTouchBegan(touch)) {
            claim = { entry, Ref<Touch>(&touch) };
            return;
        }
}

// Removes the claim before its owner is told that the touch has ended, since the owner may change this view then.
ScrollView::Claim ScrollView::takeClaim(Claim& claim, const Touch& touch)
{
    return claim.touch.get() == &touch ? std::exchange(claim, {}) : Claim {};
}

bool ScrollView::ccTouchBegan(Touch& touch)
{
    const bool stopsGlide = glidesAfterDrag();
    if (!Scroller::ccTouchBegan(touch))
        return false;
    if (stopsGlide) // such a tap isn't meant for the button that happens to be under the finger
        return true;
    offer<Menu>(touch, m_menu);
    offer<Control>(touch, m_control);
    return true;
}

void ScrollView::ccTouchMoved(Touch& touch)
{
    if (!isVisibleWithAncestors())
        return;
    for (const Claim& claim : { m_menu, m_control })
        if (claim.touch.get() == &touch)
            claim.owner->ccTouchMoved(touch);
    if (!m_isMoved)
        return;
    Scroller::ccTouchMoved(touch);
    // A plain Menu doesn't end a press when the content scrolls, so it is ended here.
    if (auto* menu = as<Menu>(m_menu.owner); menu && hasDragStarted() && typeid(*menu) == typeid(Menu))
        menu->cancelPress();
}

void ScrollView::ccTouchEnded(Touch& touch)
{
    if (!isVisibleWithAncestors())
        return ccTouchCancelled(touch);
    Scroller::ccTouchEnded(touch);
    for (Claim* claim : { &m_menu, &m_control })
        if (Claim ended = takeClaim(*claim, touch); ended.owner)
            ended.owner->ccTouchEnded(touch);
}

void ScrollView::ccTouchCancelled(Touch& touch)
{
    Scroller::ccTouchCancelled(touch);
    for (Claim* claim : { &m_menu, &m_control })
        if (Claim ended = takeClaim(*claim, touch); ended.owner)
            ended.owner->ccTouchCancelled(touch);
}

void ScrollView::forgetTouches()
{
    Scroller::forgetTouches();
    for (Claim* claim : { &m_menu, &m_control })
        if (Claim ended = std::exchange(*claim, {}); ended.owner)
            ended.owner->ccTouchCancelled(*ended.touch);
}
