/*
 * Takes the player from a campaign point to its fight. open() turns away a player below the level
 * of a CheckPoint and shows the screen for the rest. init() fits the inherited fleet page to the
 * kind of point, and go() passes through energy, fleet and store checks before attack() hands the
 * chosen fleets to CampaignHandler.
 */
#include "scene/campaign/CheckPointFightSetting.h"

#include "common/CampaignRules.h"
#include "dialogs/GlassPane.h"
#include "engine/scene/Director.h"
#include "engine/scene/Scene.h"
#include "game/campaign/CampaignHandler.h"
#include "game/campaign/StorySceneRules.h"
#include "game/core/Tell.h"
#include "sample/Factories.h"
#include "sample/campaign/CheckPointInfo.h"
#include "sample/campaign/EQChallengePoint.h"
#include "sample/campaign/OfficerChallengePoint.h"
#include "sample/campaign/TearPoint.h"
#include "sample/campaign/TearPointInfo.h"
#include "scene/campaign/WipeOutScene.h"
#include "scene/fleet/MissionIslandInfoBorder.h"
#include "scene/ship/EquipmentPromptBorder.h"
#include "ui/SetLabel.h"

using namespace engine;

namespace {

// The result is null where the sid has no sample of this type, so callers use the lookup itself to
// tell the kinds of point apart.
template <class Point> const Point* pointOf(int sid) { return CheckPointFactory::instance()->getSample<Point>(sid); }

std::string descriptionOf(int point)
{
    if (const auto* usual = pointOf<CheckPoint>(point))
        return Global::translate(usual->getDescription());
    if (const auto* convoy = pointOf<EQChallengePoint>(point))
        return Global::translate(convoy->getDescription());
    const auto* duel = pointOf<OfficerChallengePoint>(point);
    return duel ? Global::translate(duel->getDescription()) : "";
}

} // namespace

void CheckPointFightSetting::open(int sid)
{
    // A level limit exists here only for a CheckPoint. A sid of another kind gives null and goes
    // straight to the screen.
    const auto* point = pointOf<CheckPoint>(sid);
    if (point && Global::player->getLevel() < point->getLevelLimit())
        return showDialog("checkPointLevelLimit", point->getLevelLimit(), Global::player->getLevel());
    create(sid)->show();
}

bool CheckPointFightSetting::init(int point)
{
    if (!FleetSetting::init())
        return false;
    m_point = point;
    // Sweeping needs a CheckPoint. wipeOut() reads that sample without a null test, so its menu
    // has to stay hidden for the other kinds.
    bool canSweep = pointOf<CheckPoint>(point) != nullptr;
    fleetPage()->getChildByPath({ EnemyMenu, EnemyButton })->setVisible(true);
    fleetPage()->getChildByTag(SweepMenu)->setVisible(canSweep);
    fleetPage()->getChildByTag(SweepCaption)->setVisible(canSweep);
    setLabel(*fleetPage(), SweepCaption, Global::translate("wipeOut"));
    setDescription(descriptionOf(point) + " " + Global::translate("campaign_ships_return"));
    showEnergyCost(PointKind::of(point).costsEnergy ? 1 : 0);
    if (StorySceneRules::isInStoryScene) {
        // Takes up the fleets that attack() stored for the last story fight. The slots are redrawn
        // afterwards because they show what the choicer holds.
        choicer().fillFrom(StorySceneRules::fleetDeploy);
        slots().flushFleetNode();
    }
    return true;
}

void CheckPointFightSetting::go()
{
    const PointKind& kind = PointKind::of(m_point);
    if (kind.costsEnergy && Global::player->getEnergy() <= 0)
        return buyEnergy(1);
    if (!checkFleet())
        return;
    if (!kind.fillsStores)
        return attack();
    constexpr int mostPieces = 4;
    // The callback may run after this screen has gone, hence the weak reference. The fleet is
    // checked again because it was last checked before the prompt.
    EquipmentPromptBorder::checkRoom(mostPieces, "RankScene_attack", [screen = Weak<CheckPointFightSetting>(this)] {
        if (screen && screen->checkFleet())
            screen->attack();
    });
}

void CheckPointFightSetting::attack()
{
    // The choice is stored before the screen goes, so that the next init() in the story can
    // restore it. Removal comes last, since it may drop the last reference to this object.
    if (StorySceneRules::isInStoryScene)
        StorySceneRules::fleetDeploy = choicer().getFleets();
    make<CampaignHandler>()->attack(m_point, choicer());
    removeFromParent();
}

void CheckPointFightSetting::wipeOut()
{
    // A point has a star count in two records and the better one decides: 2 in one and 3 in the
    // other count as 3.
    const auto* point = pointOf<CheckPoint>(m_point);
    int stars = std::max(Global::player->getTearPointInfo()->getTearPointStar(point->getChapter(), point->getIndex()),
        Global::player->getCheckPointInfo()->getCheckPointStar(point->getChapter(), point->getIndex()));
    if (stars < CampaignRules::allStars)
        return showDialog("wipeOutNeed3star");
    WipeOutScene::open(m_point);
}

void CheckPointFightSetting::showEnemy() { MissionIslandInfoBorder::show(m_point); }
