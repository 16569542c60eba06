/*
 * Puts a title, a text and a FormationPage into a popup, and gives the page the task's saved fleet
 * and save callback.
 */
#include "scene/crossserver/ServerWarFleet.h"

using namespace engine;

namespace {
enum Part { Title = 20, Text = 11, Place = 6 }; // nodes of ServerWarFleet.ccbi
}

bool ServerWarFleet::init(const Task& task)
{
    if (!PopupScreen::init("ServerWarFleet.ccbi"))
        return false;
    setText(Title, task.title);
    setText(Text, task.text);
    // The task is const, so the layout is set in a copy; it replaces whatever document the caller
    // named.
    FormationLook look = task.look;
    look.document = "serverwar_formation.ccbi";
    m_page = FormationPage::create(task.saved, task.save, look);
    part({ Place })->addChild(m_page);
    return true;
}
