#pragma once

#include "game/shop/ChangeNameHandle.h"
#include "scene/login/FormScreen.h"

// Lets the player type a new name for himself or his alliance.
class ChangeNameScene : public FormScreen {
public:
    static engine::Ref<ChangeNameScene> create(const engine::Ref<ChangeNameHandle>& handle)
    {
        return engine::createNode<ChangeNameScene>(handle);
    }
    bool init(const engine::Ref<ChangeNameHandle>& handle);
    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;

private:
    void go();

    engine::Ref<ChangeNameHandle> m_handle;
    engine::Ref<TextInputBox> m_box;
};
