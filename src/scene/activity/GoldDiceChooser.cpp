/*
 * Lets the player pick the points of a die in a popup and hands them to the callback given to
 * init(). The layout's buttons are bound by name: a tap on a die stores its points and moves the
 * frame there, and confirming closes the popup.
 */
#include "scene/activity/GoldDiceChooser.h"

using namespace engine;

namespace {
enum Part { Title = 2, Frame, Text, Confirm }; // nodes of treasureisland_usegold.ccbi
}

bool GoldDiceChooser::init(const Choice& chosen)
{
    if (!PopupScreen::init("treasureisland_usegold.ccbi"))
        return false;
    m_chosen = chosen;
    setText(Title, Global::translate("treasureisland_selectedpoints"));
    setText(Text, Global::translate("ti_please_selectedpoints"));
    setText(Confirm, Global::translate("treasureisland_usecraps"));
    return true;
}

MenuItem::Handler GoldDiceChooser::onResolveCCBCCMenuItemSelector(std::string_view name)
{
    return handlerNamed(name,
        { { "selectedPoints", { this, &GoldDiceChooser::selectedPoints } }, { "selected_sure", { this, &GoldDiceChooser::selected_sure } },
            { "close", { this, &GoldDiceChooser::close } } });
}

void GoldDiceChooser::selectedPoints(Object* die)
{
    auto* item = static_cast<Node*>(die);
    // The die's tag is its number of points, so the layout has to tag the dice accordingly.
    m_points = item->getTag();
    part({ Frame })->setPosition(item->getPosition());
}

void GoldDiceChooser::selected_sure()
{
    // Both values are copied, so the call needs nothing from the closing popup.
    closeThen([chosen = m_chosen, points = m_points] { chosen(points); });
}
