/*
 * Shows the ladder as a screen with three pages: opponents, ranking and shop. init chooses the
 * page to start with, and makePage creates the node for a page.
 */
#include "scene/crossserver/ServerWarPer.h"

#include "classLoad/ClassLoader.h"
#include "game/crossserver/CrossServerChallenge.h"
#include "scene/crossserver/LadderOpponents.h"
#include "scene/crossserver/LadderRanking.h"
#include "scene/crossserver/LadderShop.h"

using namespace engine;

namespace {
Delegating<ServerWarPer> serverWarPer("ServerWarPer");
}

bool ServerWarPer::init()
{
    if (!PagedScreen::init("ladder_math", { "ladder", "ladder_rank", "ladder_restore" }))
        return false;
    // While the challenge isn't visible, the screen opens on the ranking instead of the opponents.
    choose(CrossServerChallenge::instance().getIsVisibleChallenge() ? FirstPage : SecondPage);
    return true;
}

Ref<Node> ServerWarPer::makePage(Page page)
{
    switch (page) {
    case FirstPage:
        return LadderOpponents::create();
    case SecondPage:
        return LadderRanking::create(pageSizeWithMargins());
    // Any page other than the first two gives the shop, so a node is returned for every value.
    default:
        return LadderShop::create(pageSizeWithMargins());
    }
}
