#pragma once

#include "game/core/Openable.h"
#include "game/shop/ChangeNameHandle.h"
#include "scene/login/FormScreen.h"

// Lets the player type a new name for himself or his alliance.
class ChangeNameScene : public FormScreen, public Openable {
public:
    void open(engine::Object* handle) override;
    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;

private:
    void go();

    engine::Ref<ChangeNameHandle> m_handle;
    engine::Ref<TextInputBox> m_box;
};
