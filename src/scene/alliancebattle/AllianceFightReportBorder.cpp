/*
 * Shows two pages of island reports in a paged screen that needs an alliance to open and ends when
 * the membership does. Both pages are the same kind of list, and a flag selects which reports it
 * holds.
 */
#include "scene/alliancebattle/AllianceFightReportBorder.h"

#include "game/alliance/AllianceMembership.h"
#include "scene/EndScreen.h"
#include "scene/alliancebattle/IslandReports.h"

using namespace engine;

bool AllianceFightReportBorder::init()
{
    if (!Alliance::own() || !PagedScreen::init("allianceFightScene_title", { "allianceFightScene_Alliance", "allianceFightScene_All" }))
        return false;
    choose(FirstPage);
    return true;
}

Ref<Node> AllianceFightReportBorder::makePage(Page page)
{
    auto node = IslandReports::create(pageSize(), page == FirstPage);
    // Centres the page: a width of 800 with a page of 760 gives x = 20.
    node->setPosition((getContentSize().width - pageSize().width) / 2, 12);
    return node;
}

void AllianceFightReportBorder::change(Object*, int code)
{
    if (AllianceMembership::hasEnded(code))
        endScreen(*this, nullptr);
}
