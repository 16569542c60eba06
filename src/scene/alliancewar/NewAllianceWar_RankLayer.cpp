/*
 * Shows the fighters' rankings on two pages, one for each alliance. show creates the screen and
 * slides it in, init sets the title and the captions and opens the first page, and makePage builds
 * a page's table from the war manager's arrays. The screen ends itself when an enrolment is shown
 * or the player's membership has ended.
 */
#include "scene/alliancewar/NewAllianceWar_RankLayer.h"

#include "dialogs/OnTop.h"
#include "game/alliance/AllianceMembership.h"
#include "game/alliancewar/NewAllianceWarManager.h"
#include "scene/EndScreen.h"
#include "scene/alliancewar/NewAllianceWarRankNode.h"

using namespace engine;

void NewAllianceWar_RankLayer::show()
{
    if (Ref<NewAllianceWar_RankLayer> screen = createNode<NewAllianceWar_RankLayer>())
        screen->slideIn(zOnTop());
}

bool NewAllianceWar_RankLayer::init()
{
    if (!PagedScreen::init("new2AllianceWarText_14", { "new2AllianceWarText_16", "new2AllianceWarText_17" }))
        return false;
    choose(FirstPage);
    return true;
}

Ref<Node> NewAllianceWar_RankLayer::makePage(Page page)
{
    const NewAllianceWarManager& war = NewAllianceWarManager::getInstance();
    // Only the page of the player's own alliance puts his place above the table.
    const bool isOwn = page == FirstPage;
    return NewAllianceWarRankNode::create(pageSizeWithMargins(), isOwn ? war.theRankArray1 : war.theRankArray2, isOwn);
}

void NewAllianceWar_RankLayer::change(Object*, int code)
{
    if (code == NewAllianceWarManager::eventEnrolmentShown || AllianceMembership::hasEnded(code))
        endScreen(*this, nullptr);
}
