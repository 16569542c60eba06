#pragma once

#include "engine/widget/Menu.h"

// A menu that swallows every touch while it shows and does nothing with it. A panel puts an empty one
// behind its content (z order -100), so that no touch falls through to the screen below.
class CCBlockMenu : public engine::Menu {
public:
    static engine::Ref<CCBlockMenu> create(const engine::MenuItems& items = {}) { return engine::createNode<CCBlockMenu>(items); }
    static engine::Ref<CCBlockMenu> createWithItem(const engine::Ref<engine::MenuItem>& item) { return create({ item }); }

    bool ccTouchBegan(engine::Touch&) override { return isVisibleWithAncestors(); }
};
