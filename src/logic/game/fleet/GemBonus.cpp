/*
 * Compares the length of a stay with pairs of hours and sid from a configuration text; without
 * that text there are no pairs, and the result is null.
 */
#include "game/fleet/GemBonus.h"

#include "client/ClientHelpers.h"
#include "kit/str_kit.h"
#include "kit/timeKit.h"
#include "parser/XmlContext.h"
#include "sample/Factories.h"
#include "sample/island/StayEvent.h"
#include "sample/service/Service.h"

#include <algorithm>

const Service* gemBonus(const StayEvent& stay)
{
    const int stayed = client::currentRectifiedTimeSeconds() - std::max(stay.getStartTime2(), 0);
    XmlContext context;
    context.parse("config/playerInfoScene.xml");
    std::vector<int> steps; // by turns the hours of a stay and the sid of the bonus for it
    if (const std::string* text = context.getText("gemIsland_buff"))
        str_kit::setIntArrayContent(steps, *text, ",");
    // The first pair whose hours are exceeded wins, so longer stays must come first in the text.
    // Exactly 2 hours don't pass a step of 2.
    for (std::size_t i = 0; i + 1 < steps.size(); i += 2)
        if (steps[i] * secondsAnHour < stayed)
            return ServiceFactory::instance()->getSample<Service>(steps[i + 1]);
    return nullptr;
}
