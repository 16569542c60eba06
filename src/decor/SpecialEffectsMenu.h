#pragma once

#include "engine/widget/Menu.h"

// A menu that takes every touch and answers it with the packed animation "EquipmentClick". The menu's own rectangle
// stays silent and presses no item; it is empty unless someone gives it a size.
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
