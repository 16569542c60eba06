// The pages of this file show a player who has reached the end of everything: the highest levels, no more tasks

#include "gallery/GamePage.h"

#include "common/AllianceLimits.h"
#include "game/alliance/Alliance.h"
#include "game/core/Openable.h"
#include "game/officer/OfficerSystem.h"
#include "sample/building/Building.h"
#include "sample/island/Island.h"
#include "sample/role/Player.h"
#include "sample/skill/Skill.h"
#include "sample/task/Task.h"
#include "scene/officer/OfficerTrainScene.h"
#include "scene/social/PlayerInfoScene.h"

using namespace engine;

namespace {

// Changes the player, the alliance and the officers in place, so it may run only after the login
// has provided them.
void finishEverything(Player& player)
{
    // The length of the experience table serves as the highest level: a table of 80 entries gives
    // level 80.
    player.setLevel(static_cast<int>(Player::getExpArray().size()));
    player.setHonorScore(12'345'678);
    player.addReputation(1'000'000'000);
    // Each skill, and below each building, has a limit of its own, so there is no common number to
    // set.
    for (const Ref<Skill>& skill : player.getSkillArray())
        skill->setLevel(skill->getMaxLevel());
    for (const Ref<Building>& building : player.getIsland()->getBuildingArray())
        building->setLevel(building->getMaxLevel());
    player.getTask().clear();
    Alliance::own()->setLevel(AllianceLimits::highestLevel);
    OfficerSystem::instance().setCurExpInPool(OfficerSystem::theExpLimit());
}

// Makes the function that fills a page. The name is captured as a pointer, not as a copy of the
// text, so pass a literal or something else that outlives the page.
std::function<void(Layer&)> screen(const char* name, int start = 0)
{
    return [=](Layer& stage) {
        asAdmiral(stage, [=](Node&) {
            // Comes after the login, which replaces the player, and before the screen opens, so
            // the screen is built from the final values.
            finishEverything(*Global::player);
            openScreen(name, make<Integer>(start).get());
        });
    };
}

Page commander("Everything: commander", screen("PlayerInfoScene", PlayerInfoScene::Commander));
Page skills("Everything: skills", screen("PlayerInfoScene", PlayerInfoScene::Skills));
Page reputation("Everything: reputation", screen("ReputationScene"));
Page quests("Everything: quests", screen("TaskScene"));
Page buildings("Everything: buildings", screen("IslandStateScene", 2));
Page alliance("Everything: alliance", screen("AllianceScene"));
// This screen is opened through a function of its own with two arguments instead of by name, so
// the page can't use screen() and repeats its steps in the same order.
Page merits("Everything: merits", [](Layer& stage) {
    asAdmiral(stage, [](Node&) {
        finishEverything(*Global::player);
        OfficerTrainScene::open(4, OfficerTrainScene::Training);
    });
});

} // namespace
