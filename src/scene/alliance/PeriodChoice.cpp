/*
 * Opens a pane with one captioned button for each period and reports the place of the tapped one,
 * counted from 0.
 */
#include "scene/alliance/PeriodChoice.h"

#include "dialogs/OnTop.h"
#include "dialogs/TipPanel.h"
#include "engine/scene/Director.h"
#include "engine/scene/Scene.h"
#include "engine/widget/MenuItem.h"
#include "game/core/Global.h"
#include "ui/SetLabel.h"

using namespace engine;

Ref<GlassPane> offerPeriods(const std::vector<const char*>& captions, const std::function<void(int place)>& choose)
{
    constexpr int buttons = 1, firstCaption = 11; // nodes of alliance_choice_contribution.ccbi
    auto pane = GlassPane::createNextPane();
    Ref<Node> choice = TipPanel::createNode("alliance_choice_contribution.ccbi", pane.get());
    int place = 0;
    for (const char* caption : captions) {
        // The second caption has place 1: it goes to label 12, and its button is child 2 of the
        // menu.
        setLabel(*choice, firstCaption + place, Global::translate(caption));
        // Takes a plain pointer, since a Ref held by a button inside the pane would keep the pane
        // alive.
        choice->getChildByPath<MenuItem>({ buttons, 1 + place })->setHandler([choose, place, pane = pane.get()](Object*) {
            pane->close();
            choose(place);
        });
        ++place;
    }
    Director::instance().getRunningScene()->addChild(pane, zOnTop());
    return pane;
}
