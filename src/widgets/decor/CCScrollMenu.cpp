/*
 * Decides when a moving finger ends a press, and which of several overlapping items gets the
 * touch.
 */
#include "decor/CCScrollMenu.h"

#include <ranges>

using namespace engine;

void CCScrollMenu::ccTouchMoved(Touch& touch)
{
    if (!m_isMoved || !isTracking(touch) || !getSelectedItem())
        return;
    constexpr float tolerance = 5;
    // Measured from where the touch began, so slow movements add up too.
    Point way = touch.getLocation() - touch.getStartLocation();
    bool sideways = std::abs(way.x) > tolerance && m_disableDirection <= 1;
    bool upOrDown = std::abs(way.y) > tolerance && (m_disableDirection == 0 || m_disableDirection == 2);
    // Leaving the button ends the press even in a direction that is disabled.
    if (sideways || upOrDown || !isHit(*getSelectedItem(), touch))
        unselectItem();
}

MenuItem* CCScrollMenu::itemForTouch(const Touch& touch) const
{
    if (!m_revertsTouchPriority)
        return Menu::itemForTouch(touch);
    // Goes from the last child to the first, so the first hit is the topmost in that order.
    for (const Ref<Node>& child : getChildren() | std::views::reverse)
        if (auto* item = as<MenuItem>(child); item && isHit(*item, touch))
            return item;
    return nullptr;
}
