#pragma once

#include "engine/widget/Menu.h"

// An invisible wall: while it is visible, this menu takes every touch and does nothing with it. Panels put an empty one
// behind their content (z order -100), so that touches don't reach the screen below.
class CCBlockMenu : public engine::Menu {
public:
    static engine::Ref<CCBlockMenu> create(const engine::MenuItems& items = {}) { return engine::createNode<CCBlockMenu>(items); }
    static engine::Ref<CCBlockMenu> createWithItem(const engine::Ref<engine::MenuItem>& item) { return create({ item }); }

    bool ccTouchBegan(engine::Touch&) override { return isVisibleWithAncestors(); }
};
