#pragma once

#include "game/core/Openable.h"
#include "scene/login/FormScreen.h"
#include "scene/spy/SpyOrder.h"

// Asks for the name of the player whom a spy is to find. Opens with the SpyOrder.
class SpyPrecisePositionScene : public FormScreen, public Openable {
public:
    void open(engine::Object* parameter) override;
    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;

private:
    void precisePosition();

    engine::Ref<SpyOrder> m_order;
    engine::Ref<TextInputBox> m_name;
    bool m_isSent = false;
};
