/*
 * Wraps a bare item, anchored at its lower left corner, in a menu.
 */
#include "ui/Anywhere.h"

using namespace engine;

Ref<Menu> createAnywhere(const Size& size, const MenuItem::Handler& handler)
{
    auto item = MenuItem::create(handler);
    item->setContentSize(size);
    item->setAnchorPoint(0, 0);
    return Menu::createWithItem(item);
}
