/*
 * Builds the tip panels that explain the player's rank, leadership, honor, skills and titles. A
 * builder fills a TipPanel from top to bottom and returns what the panel's show() makes of it for
 * the given pane. Numbers come from Global::player and from the level tables of Player, read while
 * the panel is built, so an open tip doesn't follow later changes. A requirement is a line of text
 * together with a flag that says whether the player meets it at that moment.
 */
#include "common/ItemSid.h"
#include "common/MedalsAtSea.h"
#include "dialogs/TipPanel.h"
#include "engine/base/Values.h"
#include "game/core/Global.h"
#include "game/main/Leadership.h"
#include "game/main/Rank.h"
#include "sample/Factories.h"
#include "sample/prop/Prop.h"
#include "sample/role/Player.h"
#include "sample/skill/Skill.h"
#include "scene/ShowTips.h"

#include <algorithm>

using namespace engine;

namespace {

// The comparison includes the level itself: a player of level 20 meets a requirement of 20.
void needLevel(TipPanel& panel, int level)
{
    panel.need(Global::translate("tip_levelRequire", level), Global::player->getLevel() >= level);
}

// Serves both the current and the next rank. The caller passes the reputation, since it comes from
// the player for the one and from a table for the other.
void tellRank(TipPanel& panel, int rank, int reputation)
{
    panel.tell(Global::translate("rankInfo", reputation));
    // A rank that brings 0 medals gets no line about them.
    if (int medals = medalsAtSea(rank))
        panel.tell(Global::translate("rank_medals", medals));
}

// The integer division makes steps of ten levels: 1 to 10 give 2, 11 gives 20 / 10 + 1 = 3, and
// from 51 on the result stays at 7. The lower bound lifts level 0 from 1 to 2.
int leadershipOf(int commanderLevel) { return std::clamp((commanderLevel + 9) / 10 + 1, 2, 7); }

} // namespace

Ref<Node> ShowTips::createPlayerRankTip(const TipItem&, Node* pane)
{
    const Player& player = *Global::player;
    int rank = player.getPlayerRank();
    TipPanel panel(Global::translate("tip_currentRank", Rank::nameOf(rank)));
    tellRank(panel, rank, player.getDailyHonor());
    // A rank equal to the size of the array still has a next one: with 3 entries, rank 3 shows
    // what rank 4 needs, and rank 4 shows only itself.
    if (rank <= static_cast<int>(Player::rankUpLevelArray.size())) {
        panel.head(Global::translate("tip_nextRank", Rank::nameOf(rank + 1)));
        tellRank(panel, rank + 1, Global::valueForLevel(Player::dailyHonorArray, rank + 1));
        panel.tell(Global::translate("tip_levelUpRequire"));
        needLevel(panel, player.getRankUpLevelRequire());
        std::int64_t money = player.getRankUpMoneyRequire();
        panel.need(Global::translate("tip_moneyRequire", money), player.getMoney() >= money);
    }
    return panel.show(pane);
}

Ref<Node> ShowTips::createPlayerLeaderTip(const TipItem&, Node* pane)
{
    const Player& player = *Global::player;
    int level = player.getCommanderLevel();
    TipPanel panel(Global::translate("tip_leaderInfo"));
    panel.tell(Global::translate("tip_leaderPropInfo"));
    // Here a level equal to the size is already the last, unlike the rank above. Returning now
    // keeps the lines about the next level off the panel.
    if (level >= static_cast<int>(Player::commanderSuccessArray.size())) {
        panel.head(Global::translate("show_tip_maxlevel"));
        return panel.show(pane);
    }
    panel.head(Global::translate("tip_nextLevel", level + 1, leadershipOf(level + 1)));
    panel.tell(Global::translate("tip_succeedRate", player.getCommanderSuccess()));
    auto [step, bonus] = Leadership::luckStep();
    panel.tell(Global::translate("lucky_Rate", player.getLuckyRate(), Leadership::luckBonus()));
    panel.tell(Global::translate("lucky_Rate_des", step, bonus));
    panel.tell(Global::translate("tip_levelUpRequire"));
    // The commander can't outgrow the player: going from 9 to 10 takes a player of level 10.
    needLevel(panel, level + 1);
    // The sample is used only for the medal's name. Without it, the requirement and the owned
    // number are still shown.
    const auto* medal = PropFactory::instance()->getSample<Prop>(ItemSid::leadersMedal);
    int owned = player.getPropNum(ItemSid::leadersMedal);
    panel.need(Global::translate("tip_propRequire", Global::translate(medal ? medal->getName() : ""), 1, owned), owned > 0);
    return panel.show(pane);
}

Ref<Node> ShowTips::createPlayerHonorTip(const TipItem&, Node* pane)
{
    TipPanel panel(Global::translate("tip_honorInfo"));
    panel.tell(Global::translate("tip_honorInfo1"));
    panel.tell(Global::translate("tip_honorInfo2"));
    return panel.show(pane);
}

Ref<Node> ShowTips::createPlayerSkillTip(const TipItem& item, Node* pane)
{
    auto* sid = item.getParam<Integer>();
    // The player's own skill comes first because it carries the level he has reached. The sample
    // stands in for a skill he doesn't have.
    const Skill* skill = sid ? Global::player->getSkill(sid->value) : nullptr;
    if (sid && !skill)
        skill = SkillFactory::instance()->getSample<Skill>(sid->value);
    // Reached without a skill id in the item, or with an id that neither the player nor the
    // factory knows. The caller then gets no tip.
    if (!skill)
        return nullptr;
    TipPanel panel(Global::translate("tip_skillName", Global::translate(skill->getName()), skill->getLevel()));
    panel.tell(*skill);
    // At the highest level there is no next one to describe, so the requirements are left out as
    // well.
    if (skill->getLevel() < skill->getMaxLevel()) {
        panel.tellNext(*skill);
        panel.head(Global::translate("tip_levelUpRequire"));
        needLevel(panel, skill->getLevelRequire());
        panel.need(Global::translate("tip_propConsumeNum", skill->getPropRequire()),
            Global::player->checkOwnProp(ItemSid::skillBook, skill->getPropRequire()));
    }
    return panel.show(pane);
}

Ref<Node> ShowTips::showpoerHonor(const TipItem&, Node* pane)
{
    TipPanel panel(Global::translate("player_info_honor"));
    panel.tell(Global::translate("honor_intro1") + ", " + Global::translate("honor_intro2") + ", " + Global::translate("honor_intro3"));
    return panel.show(pane);
}

Ref<Node> ShowTips::showTittleSystemDes(const TipItem&, Node* pane)
{
    TipPanel panel(Global::translate("tittle_tip_tittle"));
    panel.tell(Global::translate("tittle_tip_des"));
    return panel.show(pane);
}
