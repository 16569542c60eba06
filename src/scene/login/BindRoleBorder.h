#pragma once

#include "game/core/Openable.h"
#include "scene/login/FormScreen.h"

// The account has no role yet, but the device's guest has one: asks the player whether to take it over or to begin
// anew.
class BindRoleBorder : public FormScreen, public Openable {
public:
    // `role` is an Array with the role's id, picture, level and name.
    void open(engine::Object* role) override;
    // If the player goes back without a decision, he isn't logged in.
    void keyBackSingleClicked() override { leave(); }
    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;
    void change(engine::Object* source, int code) override;

private:
    void initInfo(const engine::Array& role);
    void bind();
    void create();
    void leave();
};
