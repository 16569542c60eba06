#pragma once

#include "game/core/Openable.h"
#include "scene/PopupScreen.h"
#include "ui/BuildScrollView.h"

// A spy's equipment, and what the next level of each piece costs. Opens with the spy's id.
class spyEquipmentScene : public PopupScreen, public ScrollViewContentProducer, public Openable {
public:
    void open(engine::Object* parameter) override;
    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;
    engine::Ref<engine::Node> createInfoNode(engine::Object* item) override;
    int hasNode(engine::Object* item, const Cells& cells) override;
    void flashNode(engine::Object* item, engine::Node* cell) override;
    void change(engine::Object* source, int code) override;

private:
    void flushEquipmentNode();
    void equipmentLvUp(int pieceSid);

    int m_spyId = 0;
    engine::Ref<BuildScrollView> m_list;
};
