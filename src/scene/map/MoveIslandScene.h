#pragma once

#include "game/core/Openable.h"
#include "scene/PopupScreen.h"
#include "scene/map/CoordinateField.h"

// The panel on which the player types the cell to which his island shall move.
class MoveIslandScene : public PopupScreen, public Openable {
public:
    static engine::Ref<MoveIslandScene> create() { return engine::createNode<MoveIslandScene>(); }
    void open(engine::Object*) override;
    bool init() override;
    void keyBackSingleClicked() override;
    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;
    void change(engine::Object* source, int code) override;
    void changeI(engine::Object* source, int code, int cell) override;

private:
    engine::Ref<CoordinateField> addField(int place);
    void go();

    engine::Ref<CoordinateField> m_x;
    engine::Ref<CoordinateField> m_y;
    int m_ordered = -1; // the cell to which the player has ordered his island, -1 for none
};
