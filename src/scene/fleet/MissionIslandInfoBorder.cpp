/*
 * Shows the enemy's ships in the cells of a small panel, which lies on a glass pane above the
 * running scene. Both forms of show go through showPanel, which creates the panel, has it filled
 * and only then puts it on the screen. Since init clears the cells, fill touches only those that
 * have ships.
 */
#include "scene/fleet/MissionIslandInfoBorder.h"

#include "dialogs/GlassPane.h"
#include "dialogs/NodeTranslator.h"
#include "dialogs/ZOrder.h"
#include "engine/layout/LayoutReader.h"
#include "engine/scene/Director.h"
#include "engine/scene/Scene.h"
#include "game/core/Global.h"
#include "sample/Factories.h"
#include "sample/campaign/CheckPoint.h"
#include "sample/campaign/EQChallengePoint.h"
#include "sample/campaign/OfficerChallengePoint.h"
#include "scene/fleet/EnemyCell.h"
#include "ui/SetLabel.h"

using namespace engine;

namespace {

constexpr int titleLabel = 7;

// Gives null if the sid has no sample of this kind. Otherwise the pointer leads into the sample
// itself, so it is good only as long as the sample is.
template <class Point> const std::vector<Ref<CheckPointTroopInfo>>* troopsOf(int sid)
{
    auto* point = CheckPointFactory::instance()->getSample<Point>(sid);
    return point ? &point->getTroopArray() : nullptr;
}

} // namespace

bool MissionIslandInfoBorder::init()
{
    m_root = LayoutReader::read("mission_island_info.ccbi").root;
    setLabel(*m_root, titleLabel, Global::translate("alliance_challenge_enemy_info"));
    setContentSize(m_root->getContentSize());
    addChild(m_root);
    for (int place = 1; place <= EnemyCell::places; ++place)
        EnemyCell::clear(*m_root->getChildByTag(place));
    return true;
}

// Calls `fill` before it returns, so the caller's function may capture local variables by
// reference.
template <class Fill> void MissionIslandInfoBorder::showPanel(Fill fill)
{
    auto panel = createNode<MissionIslandInfoBorder>();
    fill(*panel);
    auto pane = GlassPane::create();
    pane->setCloseType(GlassPane::ZoomOut);
    Size room = pane->getContentSize();
    Size size = panel->getContentSize();
    // Centres the panel: a pane 960 wide and a panel 600 wide give x = 180.
    panel->setPosition((room.width - size.width) / 2, (room.height - size.height) / 2);
    pane->addChild(panel);
    Director::instance().getRunningScene()->addChild(pane, ZOrder::dialogs);
    NodeTranslator::transZoomIn(pane.get());
}

void MissionIslandInfoBorder::show(int point)
{
    // The first kind of point that knows the number wins; if none does, no panel opens.
    for (const auto* troops : { troopsOf<CheckPoint>(point), troopsOf<EQChallengePoint>(point), troopsOf<OfficerChallengePoint>(point) })
        if (troops)
            return showPanel([troops](MissionIslandInfoBorder& panel) { panel.fill(*troops); });
}

void MissionIslandInfoBorder::show(const std::vector<Ref<Fleet>>& fleets)
{
    showPanel([&](MissionIslandInfoBorder& panel) { panel.fill(fleets); });
}

void MissionIslandInfoBorder::fill(const std::vector<Ref<CheckPointTroopInfo>>& troops)
{
    for (const Ref<CheckPointTroopInfo>& troop : troops)
        if (const Node* cell = m_root->getChildByTag(troop->getIndex()))
            EnemyCell::show(*cell, *troop, troop->getTotalNumber());
}

void MissionIslandInfoBorder::fill(const std::vector<Ref<Fleet>>& fleets)
{
    for (const Ref<Fleet>& fleet : fleets)
        if (const Node* cell = m_root->getChildByTag(fleet->getIndex() + 1))
            EnemyCell::show(*cell, fleet->getSid(), fleet->getNum());
}
