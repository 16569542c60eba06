/*
 * Fills the result popup from a challenge and plays three stars, while closing is held back for
 * two seconds. init writes the figures into labels and keeps only the callback. delayCloseWinNode
 * then brings the buttons back, and both the close button and the back key go through leave, which
 * hands the callback to closeThen.
 */
#include "scene/giantship/The_ship_of_war_win.h"

#include "decor/BalancedLines.h"
#include "engine/text/Label.h"
#include "kit/GroupedNumber.h"
#include "support/BouncingStarNode.h"

using namespace engine;

namespace {
enum Part { Buttons = 1, Damage = 2, Taps, Criticals, Sunk, Gold, Stars = 123 }; // nodes of The_ship_of_war_win.ccbi
}

bool The_ship_of_war_win::init(const The_ship_of_war_data& challenge, Callback<> closed)
{
    constexpr int allStars = 3;
    constexpr float secondsToRead = 2, roomForGold = 180;
    if (!PopupScreen::init("The_ship_of_war_win.ccbi"))
        return false;
    m_closed = std::move(closed);
    setText(Damage, Global::translate("all_click_damage", groupedNumber(challenge.getOnceChallengeDamage())));
    setText(Taps, Global::translate("all_click_times", challenge.getClickTimes()));
    setText(Criticals, Global::translate("all_click_Critical", challenge.getCriticalStrikeTimes()));
    setText(Sunk, Global::translate("all_click_sunk", challenge.getOnceKillBossNum()));
    setText(Gold, "+" + std::to_string(challenge.getOnceGoldGetNum()));
    fit(*part<Label>({ Gold }), roomForGold);
    auto stars = BouncingStarNode::create();
    stars->myInitWithStarRating(allStars);
    // The node tagged Stars only marks the place, and the order of -1 draws the stars behind nodes
    // of order 0.
    stars->setPosition(part({ Stars })->getPosition());
    m_root->addChild(stars, -1);
    stars->beginShowAnim();
    // These two locks are undone as a pair in delayCloseWinNode, so one added here must be
    // released there too.
    setShown({ Buttons }, false);
    setSingleClickable(false);
    scheduleOnce(&The_ship_of_war_win::delayCloseWinNode, secondsToRead);
    return true;
}

MenuItem::Handler The_ship_of_war_win::onResolveCCBCCMenuItemSelector(std::string_view name)
{
    return handlerNamed(name, { { "close", { this, &The_ship_of_war_win::leave } } });
}

void The_ship_of_war_win::delayCloseWinNode()
{
    setShown({ Buttons }, true);
    setSingleClickable(true);
}

void The_ship_of_war_win::leave()
{
    // The lambda owns a copy of the callback, so it doesn't need the popup to be alive when it
    // runs.
    closeThen([closed = m_closed] { closed(); });
}
