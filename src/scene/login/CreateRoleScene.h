#pragma once

#include "game/core/Openable.h"
#include "game/login/RoleHandler.h"
#include "scene/login/FormScreen.h"

// Here a new player chooses his name and his face.
class CreateRoleScene : public FormScreen, public Openable {
public:
    // With the main screen as parameter, opens above it to name the role that is played. Without a parameter, becomes a
    // scene of its own to create the first role on a server.
    void open(engine::Object* mainScreen) override;
    // The back key does nothing: only the buttons lead on.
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
    // Where and how large a head is drawn while m_head is the chosen one
    engine::Point placeOf(int head) const;
    float scaleOf(int head) const;
    void turnHeads();

    engine::Ref<TextInputBox> m_name;
    engine::Point m_places[2]; // where the layout shows the heads
    RoleHandler::Head m_head = RoleHandler::Man;
    bool m_isForPlayer = false;
};
