#pragma once

#include "game/core/Openable.h"
#include "scene/login/FormScreen.h"
#include "scene/spy/SpyOrder.h"

// Asks whom a spy is to look for. It is opened with the order.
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
