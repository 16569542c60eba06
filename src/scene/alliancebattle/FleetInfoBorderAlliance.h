#pragma once

#include "dialogs/Asker.h"
#include "game/core/Openable.h"
#include "scene/PopupScreen.h"

#include <string>

// The ships that guard an island of another alliance. The screen opens with the island's sid, and leads on to an attack.
class FleetInfoBorderAlliance : public PopupScreen, public Openable {
public:
    void open(engine::Object* island) override;
    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;
    void action(client::ActionEvent& event) override;
    void change(engine::Object* source, int code) override;

private:
    void showContent(client::IoBuffer& reply);
    void attack();

    Asker m_asker;
    int m_island = 0;
    std::string m_holder; // whose ships these are
};
