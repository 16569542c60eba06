#pragma once

#include "scene/PopupScreen.h"
#include "scene/arena/FormationPage.h"

#include <string>

// A popup in which the player makes up his fleet for the ladder between servers or an alliance war:
//
//   m_fleet = ServerWarFleet::create({ .title = Global::translate("server_fleet_set"), .saved = ..., .save = ... });
//   m_fleet->show();
//   ...
//   m_fleet->showSaved(); // when the server has saved the fleet
class ServerWarFleet : public PopupScreen {
public:
    struct Task {
        std::string title;
        std::string text; // what the fleet is for
        FormationPage::Saved saved; // the saved fleet; if there is none, the player makes up his first
        FormationPage::Save save; // sends the new fleet to the server
        FormationLook look {}; // whose ships, how many in a fleet, and what the button says
    };

    static engine::Ref<ServerWarFleet> create(const Task& task) { return engine::createNode<ServerWarFleet>(task); }
    using GameScreen::init;
    bool init(const Task& task);

    void showSaved() { m_page->cancelsetting(); }

private:
    engine::Ref<FormationPage> m_page;
};
