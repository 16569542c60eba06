#pragma once

#include "game/core/Openable.h"
#include "scene/login/FormScreen.h"

// The account is new here, but the device's guest has a role: the player takes it over, or begins anew.
class BindRoleBorder : public FormScreen, public Openable {
public:
    // Gets the role: its id, picture, level and name.
    void open(engine::Object* role) override;
    // Whoever doesn't decide isn't logged in.
    void keyBackSingleClicked() override { leave(); }
    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;
    void change(engine::Object* source, int code) override;

private:
    void initInfo(const engine::Array& role);
    void bind();
    void create();
    void leave();
};
