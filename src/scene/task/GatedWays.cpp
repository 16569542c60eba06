/*
 * Opens screens by way of a table that gives each GatedWay its level limits, the text for a
 * refusal and the function that does the opening. open checks the levels first; the functions for
 * the shipyard and for research then check whether the building stands and, if not, offer to build
 * it where the site permits. openForMember is a separate path that depends on membership of an
 * alliance instead of on levels.
 */
#include "scene/task/GatedWays.h"

#include "common/CampaignRules.h"
#include "common/OpeningLevels.h"
#include "common/PortSite.h"
#include "dialogs/PromptDialogLayer.h"
#include "game/alliance/Alliance.h"
#include "game/building/BuildingChoice.h"
#include "game/building/BuildingSite.h"
#include "game/core/Global.h"
#include "game/core/Openable.h"
#include "game/core/Tell.h"
#include "game/guide/EquipmentManager.h"
#include "game/main/MainRequests.h"
#include "sample/building/Building.h"
#include "sample/island/Island.h"
#include "sample/role/Player.h"

#include <map>

using namespace engine;

namespace {

// Both levels must be reached. A 0 means no demand for that level, and a gate with two zeros has
// an empty text because it isn't meant to refuse.
struct Gate {
    int commandLevel; // the level of the command centre that the screen needs
    int level;
    const char* tooEarly;
    void (*open)();
};

void refuse(const char* reason) { PromptDialogLayer::create(Global::translate("dialog_title_prompt"), Global::translate(reason))->show(); }

// Tells why the screen can't open yet. If the missing building can be built, offers to open its site.
void askToBuild(const char* reason, const char* screen, int site, int type)
{
    // If the site fails the check, there is nothing to offer, and the player only gets the reason.
    if (!Global::player->getIsland()->checkIndex(site, 0))
        return refuse(reason);
    auto openSite = [=](Object*) { openBuilding(screen, site, type); };
    PromptDialogLayer::ask(Global::translate(reason), "startBuild", openSite);
}

void openYard()
{
    // Any shipyard will do, with an idle one preferred. Only when there is none at all does the
    // question about building come up, and it points to the first yard's site.
    Ref<Building> yard = BuildingChoice::idleFirst(Building::Shipyard);
    if (!yard)
        return askToBuild("combat_guide_chuanwu_tips_1", "ChuanWuScene", PortSite::firstYard, Building::Shipyard);
    openBuilding("ChuanWuScene", yard->getIndex(), Building::Shipyard, true);
}

void openResearch()
{
    if (Global::player->getIsland()->getBuildingByIndex(PortSite::research))
        fire(MainRequests::eventResearch);
    else
        askToBuild("combat_guide_keyanzhongxin_tips_1", "TechnologyScene", PortSite::research, Building::Research);
}

void openDeepChapter()
{
    auto chapter = make<Integer>(CampaignRules::rift);
    openScreen("TearPointScene", chapter.get());
}

// Each GatedWay needs an entry here, since open looks it up with at, which throws for a missing
// key.
const std::map<GatedWay, Gate> gates {
    { GatedWay::Commander, { 0, 0, "", [] { fire(MainRequests::eventCommander); } } },
    { GatedWay::CommanderSkills, { 0, 0, "", [] { fire(MainRequests::eventCommanderSkills); } } },
    { GatedWay::Shipyard, { 0, 0, "", openYard } },
    { GatedWay::Research, { 0, 0, "", openResearch } },
    { GatedWay::Laboratory, { OpeningLevels::laboratory, 0, "lab_scene_level_require", [] { openScreen("LabSkillScene"); } } },
    { GatedWay::Officers, { 0, OpeningLevels::officers, "officer_school_build_tip", [] { openScreen("OfficerManagerScene"); } } },
    { GatedWay::Outfit, { 0, OpeningLevels::equipment, "equip_level_limit", EquipmentManager::openWorkshop } },
    { GatedWay::Arena, { 0, OpeningLevels::arena, "activity_scene_challenge_level_limit", [] { openScreen("ChallengeScene"); } } },
    { GatedWay::DeepChapter, { OpeningLevels::rift, 0, "older_daily_tips_1", openDeepChapter } },
};

} // namespace

bool open(GatedWay way)
{
    const Gate& gate = gates.at(way);
    // Reaching a limit exactly is enough: with a limit of 10, level 9 is refused and level 10
    // passes.
    if (Global::player->getIsland()->getCommandLevel() < gate.commandLevel || Global::player->getLevel() < gate.level) {
        refuse(gate.tooEarly);
        return false;
    }
    // From here the result is true even if the function merely asks whether to build. It tells
    // that the levels sufficed, not that a screen has appeared.
    gate.open();
    return true;
}

bool openForMember(const char* screen)
{
    if (Alliance::own())
        return openScreen(screen);
    // The return value is false even if the player then goes on to the list of alliances, because
    // the wanted screen was not opened.
    PromptDialogLayer::ask(Global::translate("no alliance"), "chat_dialog_join", [](Object*) { openScreen("AllianceListScene"); });
    return false;
}
