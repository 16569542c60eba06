#pragma once

#include "engine/widget/Menu.h"

// A menu that takes every touch and plays the animation "EquipmentClick" there. Touches inside the menu's own rectangle
// do nothing; it is empty unless setContentSize is called.
class SpecialEffectsMenu : public engine::Menu {
public:
    static engine::Ref<SpecialEffectsMenu> create(const engine::MenuItems& items = {})
    {
        return engine::createNode<SpecialEffectsMenu>(items);
    }
    static engine::Ref<SpecialEffectsMenu> createWithItem(const engine::Ref<engine::MenuItem>& item) { return create({ item }); }
    using Menu::init;
    bool init() override;
    bool ccTouchBegan(engine::Touch& touch) override;
};
