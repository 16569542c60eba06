#pragma once

#include "game/core/Openable.h"
#include "scene/login/FormScreen.h"

// Binds the role to an address and a password, so that it can be reached from any device. A player who has unlocked his
// account changes them here, or gives the binding up.
class OptBindAccountScene : public FormScreen, public Openable {
public:
    static engine::Ref<OptBindAccountScene> create() { return engine::createNode<OptBindAccountScene>(); }
    void open(engine::Object* parameter) override;
    bool init() override;
    void keyBackSingleClicked() override;
    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;
    void change(engine::Object* source, int code) override;

private:
    void bindAccount();
    void cancel();
    void closedOk();

    engine::Ref<TextInputBox> m_account;
    engine::Ref<TextInputBox> m_password;
    engine::Ref<TextInputBox> m_repeated;
};
