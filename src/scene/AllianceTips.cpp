/*
 * Builds the tips about the alliance, its skills, donations and challenges. Each method collects
 * translated lines or rows in a TipPanel and lets it make the node for the pane. Where the
 * alliance, skill or island to tell of is lacking, the method returns null before it makes a
 * panel. Tips that are only rules share tellRules().
 */
#include "common/AllianceLimits.h"
#include "common/IslandKind.h"
#include "dialogs/TipPanel.h"
#include "engine/draw/Sprite.h"
#include "engine/layout/LayoutReader.h"
#include "game/alliance/Alliance.h"
#include "game/core/Global.h"
#include "sample/Factories.h"
#include "sample/island/BossIsland.h"
#include "sample/prop/Ship.h"
#include "sample/skill/AllianceSkill.h"
#include "scene/ShowTips.h"
#include "ui/SetLabel.h"

using namespace engine;

namespace {

enum TroopPart { ShipPicture = 1, ShipCount, Attack, Life }; // nodes of boss_fleet_row.ccbi

// The rules are texts with numbered keys, both ends included: "donateRequestTip" with 1 to 6 tells
// "donateRequestTip1" up to "donateRequestTip6". Whoever adds a rule to the texts must raise the
// last number in the call, too.
Ref<Node> tellRules(const char* title, const std::string& lines, int first, int last, Node* pane)
{
    TipPanel panel(Global::translate(title));
    for (int line = first; line <= last; ++line)
        panel.tell(Global::translate(lines + std::to_string(line)));
    return panel.show(pane);
}

Ref<Node> makeTroop(const WorldBossTroopInfo& troop, bool showsLosses)
{
    // Without a ship of this sid there is no row, and the caller leaves the troop out.
    const auto* ship = PropFactory::instance()->getSample<Ship>(troop.getSid());
    if (!ship)
        return nullptr;
    Ref<Node> row = LayoutReader::read("boss_fleet_row.ccbi").root;
    auto* icon = row->getChildByTag<Sprite>(ShipPicture);
    icon->setSpriteFrame(ship->getIcon());
    // Brings each picture to a width of 80 and keeps its proportions: one 160 wide is scaled by
    // 0.5. The frame must be set first, since the size comes from it.
    icon->setScale(80 / icon->getContentSize().width);
    std::string count = std::to_string(troop.getTotalNumber());
    // With 30 of 50 ships left, the name is followed by "(30/50)", or by "(50)" where losses
    // aren't shown.
    setLabel(*row, ShipCount,
        Global::translate(ship->getName()) + " (" + (showsLosses ? std::to_string(troop.getNumber()) + "/" + count : count) + ")");
    setLabel(*row, Attack, std::to_string(troop.getAttackPower()));
    setLabel(*row, Life, std::to_string(troop.getLife()));
    return row;
}

} // namespace

Ref<Node> ShowTips::createAlliceTip(const TipItem&, Node* pane)
{
    const Alliance* alliance = Alliance::own();
    if (!alliance)
        return nullptr;
    TipPanel panel(Global::translate("allianceName", alliance->getName(), alliance->getLevel()));
    panel.tell(Global::translate("allianceTipDes1"));
    // The room one level higher. It is told only if it exceeds the present number of members: with
    // room for 30 and 30 members, the line is left out.
    int room = Global::valueForLevel(AllianceRules::MEMBER_COUNT, alliance->getLevel() + 1);
    if (room > alliance->getMemberCount())
        panel.tell(Global::translate("alliance_next_room", room));
    if (alliance->getLevel() < AllianceLimits::highestLevel) {
        panel.head(Global::translate("allianceTipDes2"));
        // What is still lacking: with 500 required and 420 gathered, 80.
        panel.tell(Global::translate("allianceSkillNeedPoint", alliance->getExpRequire() - alliance->getExp()));
    } else {
        panel.head(Global::translate("allianceLevelMax"));
    }
    return panel.show(pane);
}

Ref<Node> ShowTips::createAlliceSkillTip(const TipItem& item, Node* pane)
{
    auto* skill = item.getParam<AllianceSkill>();
    if (!skill)
        return nullptr;
    TipPanel panel(Global::translate("allianceSkillName", Global::translate(skill->getName()), skill->getLevel()));
    panel.tell(*skill);
    // Only below the highest level is there a next one to describe and a number of points to
    // gather for it.
    if (skill->getLevel() < skill->getMaxLevel()) {
        panel.tellNext(*skill);
        panel.head(Global::translate("allianceTipDes2"));
        panel.tell(Global::translate("allianceSkillNeedPoint", skill->getExpRequire() - skill->getExp()));
    } else {
        panel.head(Global::translate("allianceSkillLevelMax"));
    }
    panel.tell(Global::translate("allianceSkillDes"));
    return panel.show(pane);
}

Ref<Node> ShowTips::createAllianceDonateTip(const TipItem&, Node* pane)
{
    return tellRules("donateRequestTip0", "donateRequestTip", 1, 6, pane);
}

Ref<Node> ShowTips::createChallengeTip(const TipItem&, Node* pane)
{
    return tellRules("challenge_scene_title", "activity_scene_challenge_tip_", 1, 3, pane);
}

Ref<Node> ShowTips::createBossChallengeTip(const TipItem& item, Node* pane)
{
    auto* island = item.getParam<BossIsland>();
    if (!island)
        return nullptr;
    const bool showsLosses = island->getType() != IslandKind::eliteMonster; // whose ships are all there again in each fight
    TipPanel panel(Global::translate("alliance_challenge_enemy_info"));
    // The rows keep the order of the island's troops.
    for (const Ref<WorldBossTroopInfo>& troop : island->getTroopArray())
        if (Ref<Node> row = makeTroop(*troop, showsLosses))
            panel.add(row, 8);
    return panel.show(pane);
}
