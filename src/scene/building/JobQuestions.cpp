/*
 * Puts a question before the cancelling or hurrying of an upgrade, and allows for the time that
 * passes until the player answers. Nothing is asked if no upgrade runs on the site. The order that
 * follows a "yes" looks the upgrade up again and tells the player if it is over.
 */
#include "scene/building/JobQuestions.h"

#include "client/ClientHelpers.h"
#include "dialogs/PromptDialogLayer.h"
#include "game/building/BuildHandler.h"
#include "game/core/Global.h"
#include "game/core/Tell.h"
#include "game/shop/LimitUseHandler.h"
#include "sample/building/Building.h"
#include "sample/island/Island.h"
#include "sample/role/Player.h"
#include "scene/building/SpeedUp.h"

using namespace engine;

namespace {

Building* runningOn(int site)
{
    Building* building = Global::player->getIsland()->getBuildingByIndex(site);
    return building && building->isUpgrading() ? building : nullptr;
}

// Remembers the site and the level instead of the building, and looks the building up again when
// called. The level tells one upgrade from the next: if the question was about a building at level
// 4 that now upgrades from level 5, the order isn't sent.
std::function<void()> whileItRuns(const Building& job, void (BuildHandler::*order)())
{
    return [site = job.getIndex(), level = job.getLevel(), order] {
        Building* building = runningOn(site);
        if (building && building->getLevel() == level)
            (make<BuildHandler>(building->getSid(), site).get()->*order)();
        else
            toast("production_finish");
    };
}

} // namespace

void JobQuestions::cancel(int site)
{
    if (Building* building = runningOn(site))
        ask(Global::translate("BuildBoard_cancel_prompt"), whileItRuns(*building, &BuildHandler::cancelBuild));
}

void JobQuestions::hurry(int site)
{
    if (Building* building = runningOn(site))
        SpeedUp::ask(
            [site, level = building->getLevel()] {
                Building* job = runningOn(site);
                return job && job->getLevel() == level ? job->getBuildCompleteTime() - client::currentTimeSeconds() : 0;
            },
            SpeedUp::Buildings, whileItRuns(*building, &BuildHandler::accelerateBuild), LimitUseHandler::ownsForBuilding());
}

void JobQuestions::ask(const std::string& text, std::function<void()> sure)
{
    PromptDialogLayer::ask(text, "confirm", [sure](Object*) { sure(); });
}
