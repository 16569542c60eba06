#pragma once

#include "game/core/Openable.h"
#include "scene/PagedScreen.h"
#include "scene/ship/EquipmentMaterialNode.h"
#include "scene/ship/WarehousePage.h"

// The workshop for ship equipment: what each kind of ship wears, the stores, and the materials.
class FleetEquipmentScene : public PagedScreen, public Openable {
public:
    // The kinds of the stores, as choiceWareHouse takes them: pieces for the five ship types, then experience props
    static constexpr int expPropStore = 6;
    static constexpr int expPropPage = 7; // of the materials, for open()

    static engine::Ref<FleetEquipmentScene> create() { return engine::createNode<FleetEquipmentScene>(); }
    // With an Integer: a store (1 to 6), or expPropPage
    void open(engine::Object* parameter) override;
    bool init() override;
    void keyBackClicked() override;

    void choiceEquipment() { choose(FirstPage); }
    void choiceWareHouse(int store = 0); // 0: as it was left
    void choiceMaterial(bool showsExpProps = false);

protected:
    engine::Ref<engine::Node> makePage(Page page) override;

private:
    engine::Ref<WarehousePage> m_stores;
    engine::Ref<EquipmentMaterialNode> m_materials;
};
