#pragma once

#include "game/core/Openable.h"
#include "scene/PagedScreen.h"
#include "scene/ship/EquipmentMaterialNode.h"
#include "scene/ship/WarehousePage.h"

// The workshop for ship equipment: what each kind of ship wears, the stores, and the materials.
class FleetEquipmentScene : public PagedScreen, public Openable {
public:
    // The last store that choiceWareHouse() can show: 1 to 5 are the pieces for the five types of ships, 6 the experience props.
    static constexpr int expPropStore = 6;
    static constexpr int expPropPage = 7; // a parameter for open(): shows the experience props on the page with the materials

    static engine::Ref<FleetEquipmentScene> create() { return engine::createNode<FleetEquipmentScene>(); }
    // The parameter is an Integer: a store (1 to 6) or expPropPage.
    void open(engine::Object* parameter) override;
    bool init() override;
    void keyBackClicked() override;

    void choiceEquipment() { choose(FirstPage); }
    void choiceWareHouse(int store = 0); // 0: shows the store that was shown last
    void choiceMaterial(bool showsExpProps = false);

protected:
    engine::Ref<engine::Node> makePage(Page page) override;

private:
    engine::Ref<WarehousePage> m_stores;
    engine::Ref<EquipmentMaterialNode> m_materials;
};
