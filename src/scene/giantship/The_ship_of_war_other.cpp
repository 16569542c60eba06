/*
 * Puts upgrades and rewards on two pages, the second split into kill rewards and ranking, and
 * closes itself when the activity's time is up. makePage builds a page, flushMark carries the sign
 * for claimable rewards to the tabs, and change() repeats that when the player's state for the
 * ship changes.
 */
#include "scene/giantship/The_ship_of_war_other.h"

#include "engine/text/Label.h"
#include "game/activity/EfficientPromotionsHandler.h"
#include "game/activity/The_ship_of_activity.h"
#include "game/giantship/The_ship_of_war_player.h"
#include "scene/giantship/The_ship_of_war.h"
#include "scene/giantship/The_ship_of_war_rank.h"
#include "scene/giantship/The_ship_of_war_skill_award_node.h"
#include "scene/giantship/upAttributlNode.h"
#include "ui/KeepFresh.h"

using namespace engine;

bool The_ship_of_war_other::init(Page page)
{
    if (!PagedScreen::init("THE_SHIP_OF_WAR", { "upAttributl", "fight_content_fight_award" }))
        return false;
    choose(page);
    flushMark();
    schedule(&The_ship_of_war_other::tick, 1);
    return true;
}

Ref<Node> The_ship_of_war_other::makePage(Page page)
{
    constexpr float footHeight = 36;
    const Size size = pageSizeWithMargins();
    if (page == Upgrades)
        return upAttributlNode::create(size);
    m_rewards = SubPages::create({ size.width, size.height - footHeight },
        { { "bigshipwar_kill_award", [](Size room) { return The_ship_of_war_skill_award_node::create(room); } },
            { "mainRank", [](Size room) { return The_ship_of_war_rank::create(room); } } });
    m_rewards->setPositionY(footHeight);
    auto time = Label::create("", Global::globalDefaultFont, 20);
    // The label is a child of the sub-pages, so its negative y, -36 / 2 + 4 = -14, puts it beneath
    // them in the strip that footHeight leaves free.
    time->setPosition(size.width / 2, -footHeight / 2 + 4);
    m_rewards->addChild(time);
    keepFresh(Ref<Node>(time), [](Node& label) { as<Label>(&label)->setString(The_ship_of_war::timeText()); });
    // The mark on the first sub-page can be set only now that m_rewards exists.
    flushMark();
    return m_rewards;
}

void The_ship_of_war_other::flushMark()
{
    const bool hasClaimable = The_ship_of_war_player::instance().hasClaimable();
    showMark(Rewards, hasClaimable);
    if (m_rewards)
        m_rewards->showMark(0, hasClaimable);
}

void The_ship_of_war_other::tick()
{
    if (EfficientPromotionsHandler::secondsLeft(The_ship_of_activity::type) < 1)
        close();
}

void The_ship_of_war_other::change(Object*, int code)
{
    if (code == The_ship_of_war_player::eventChanged)
        flushMark();
}
