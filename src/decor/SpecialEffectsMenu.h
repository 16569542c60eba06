#pragma once

#include "engine/widget/Menu.h"

// A menu that answers each touch on its items, which lie outside its own small rectangle, with the packed
// animation "EquipmentClick".
class SpecialEffectsMenu : public engine::Menu {
public:
    static engine::Ref<SpecialEffectsMenu> create(const engine::MenuItems& items = {})
    {
        return engine::createNode<SpecialEffectsMenu>(items);
    }
    static engine::Ref<SpecialEffectsMenu> createWithItem(const engine::Ref<engine::MenuItem>& item) { return create({ item }); }
    bool ccTouchBegan(engine::Touch& touch) override;

private:
    void removeActionNode(engine::Node* effect);
};
