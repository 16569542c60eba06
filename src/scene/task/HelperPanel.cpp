/*
 * Sets up a titled panel, shows it only if init succeeds, and calls showToday again when the
 * player's data is replaced; the first call is left to the derived class.
 */
#include "scene/task/HelperPanel.h"

#include "dialogs/ZOrder.h"
#include "game/login/LoginHandle.h"

using namespace engine;

static constexpr int titleLabel = 1; // tag of the title in the layout document of each panel

void HelperPanel::open(Object*)
{
    if (init())
        show(ZOrder::pages, Motion::Zoom);
}

bool HelperPanel::init(const std::string& layout, const std::string& title)
{
    if (!FormScreen::init(layout))
        return false;
    setText({ titleLabel }, title);
    return true;
}

void HelperPanel::change(Object*, int code)
{
    if (code == LoginHandle::eventPlayerReplaced)
        showToday();
}
