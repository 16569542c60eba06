#pragma once

#include "game/core/Openable.h"
#include "game/login/RoleHandler.h"
#include "scene/login/FormScreen.h"

// Here a new player chooses his name and his face.
class CreateRoleScene : public FormScreen, public Openable {
public:
    // Over the main screen, which then is given, for the role that is played; else a scene of its own, for the first
    // role on a server.
    void open(engine::Object* mainScreen) override;
    // Only the buttons lead on.
    void keyBackSingleClicked() override { }
    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;
    void change(engine::Object* source, int code) override;

private:
    static constexpr int tag = 1001;

    bool init() override;
    void createRole();
    void leave();
    void randomName();
    void selectSex(engine::Object* item);
    // Of a head, as long as the same one is chosen
    engine::Point placeOf(int head) const;
    float scaleOf(int head) const;
    void turnHeads();

    engine::Ref<TextInputBox> m_name;
    engine::Point m_places[2]; // of the heads
    RoleHandler::Head m_head = RoleHandler::Man;
    bool m_isForPlayer = false;
};
