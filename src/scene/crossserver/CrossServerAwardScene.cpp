#include "scene/crossserver/CrossServerAwardScene.h"

#include "classLoad/ClassLoader.h"
#include "game/core/Global.h"
#include "scene/crossserver/TournamentPlaces.h"
#include "scene/crossserver/TournamentRewards.h"

using namespace engine;

namespace {
Delegating<CrossServerAwardScene> crossServerAwardScene("CrossServerAwardScene");
}

void CrossServerAwardScene::open(Object*)
{
    if (init())
        slideIn();
}

bool CrossServerAwardScene::init()
{
    if (!PagedScreen::init())
        return false;
    setTitle(Global::translate("crossServer_award_border_title"));
    setCaptions({ "crossServer_award_border_awardPage", "crossServer_award_border_rankPage" });
    choose(FirstPage);
    return true;
}

Ref<Node> CrossServerAwardScene::makePage(Page page)
{
    if (page == FirstPage)
        return TournamentRewards::create(pageSizeWithMargins());
    return TournamentPlaces::create(pageSizeWithMargins());
}
