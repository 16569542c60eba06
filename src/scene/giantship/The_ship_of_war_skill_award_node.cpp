/*
 * Lists the kill rewards with the player's progress and lets him claim those he has reached.
 * BuildScrollView gets its rows from createInfoNode, and eventChanged resets the list with the
 * current awards, so a claimed reward changes its look on the open page.
 */
#include "scene/giantship/The_ship_of_war_skill_award_node.h"

#include "game/giantship/The_ship_of_war_handler.h"
#include "scene/activity/ActivityRow.h"
#include "ui/ListPlace.h"

using namespace engine;

bool The_ship_of_war_skill_award_node::init(Size size)
{
    constexpr float margin = 12;
    if (!GameScreen::init())
        return false;
    m_list
        = BuildScrollView::create({ listWidth, size.height - margin }, The_ship_of_war_player::instance().getKillAwards(), this, 6, {}, 3);
    m_list->setPosition((size.width - listWidth) / 2, margin);
    addChild(m_list);
    ActivityRow::scrollToClaim(*m_list);
    return true;
}

void The_ship_of_war_skill_award_node::change(Object*, int code)
{
    if (code == The_ship_of_war_player::eventChanged)
        m_list->reset(The_ship_of_war_player::instance().getKillAwards(), this);
}

Ref<Node> The_ship_of_war_skill_award_node::createInfoNode(Object* item)
{
    // The cast is unchecked, so the list may hold nothing but The_ship_of_war_kill_award objects.
    const auto& award = *static_cast<The_ship_of_war_kill_award*>(item);
    const auto& player = The_ship_of_war_player::instance();
    const int limit = award.getLimitNum();
    auto row = ActivityRow::create(Global::translate("bigshipwar_kill_award_info_1", limit), award.getRewards());
    if (award.getIsHaveGet()) {
        row->tellTaken();
        return row;
    }
    row->setProgress(player.getKills(), limit);
    // The handler keeps a copy of limit and not the award, so it doesn't depend on how long the
    // award lives.
    row->offerClaim([limit](Object*) { make<The_ship_of_war_handler>()->getKillAward(limit); }, player.isClaimable(award));
    return row;
}
