#pragma once

#include "scene/login/FormScreen.h"

class ChangePasswordScene : public FormScreen {
public:
    static engine::Ref<ChangePasswordScene> create() { return engine::createNode<ChangePasswordScene>(); }
    bool init() override;
    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;
    void change(engine::Object* source, int code) override;

private:
    void changePassword();

    engine::Ref<TextInputBox> m_current;
    engine::Ref<TextInputBox> m_wanted;
    engine::Ref<TextInputBox> m_repeated;
};
