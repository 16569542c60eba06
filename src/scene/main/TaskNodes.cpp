/*
 * Decides for each of these buttons when it is visible, pulses or carries a bubble. The events
 * named in isConcernedBy() make the base class call show(), which works the state out afresh from
 * the player and the reward classes, so nothing is remembered here between calls. Most taps only
 * fire an event and leave the opening to its listeners, while OfficerBoxNode opens its screen
 * directly.
 */
#include "scene/main/TaskNodes.h"

#include "common/OpeningLevels.h"
#include "game/core/Global.h"
#include "game/core/Openable.h"
#include "game/guide/GuideManager.h"
#include "game/main/PlayerPushes.h"
#include "game/officer/OfficerSystem.h"
#include "game/reward/DailyRewardHandler.h"
#include "game/reward/DailyRewards.h"
#include "game/task/TaskHandler.h"
#include "sample/role/Bubble.h"
#include "sample/role/Player.h"
#include "sample/task/Achievement.h"
#include "sample/task/Task.h"
#include "scene/reward/RewardTab.h"

#include <algorithm>

using namespace engine;

namespace {

constexpr int firstTask = 1000;

bool hasDailyAward() { return DailyRewards::hasLoginAward() || DailyRewards::hasLimitedAward() || DailyRewards::hasFullBox(); }

// Asks three sources in turn and stops at the first hit: the ordinary tasks, the achievements, and
// one task looked up by its number.
bool hasTaskReward()
{
    Player& player = *Global::player;
    auto isClaimable = [](const Ref<Task>& task) {
        constexpr int hidden = 0;
        constexpr int tutorial = 4;
        return task->getType() != hidden && task->getType() != tutorial && task->isFinish();
    };
    if (std::ranges::any_of(player.getTask(), isClaimable))
        return true;
    for (const auto& [category, achievements] : player.getAchievement())
        for (const auto& [sid, achievement] : achievements)
            if (achievement->getSortNum() == Achievement::Claimable)
                return true;
    // This task counts as soon as it is finished, whatever its type, even one that isClaimable
    // leaves out. The player may not have it, hence the test for null.
    Task* first = player.getTaskBySid(firstTask);
    return first && first->isFinish();
}

} // namespace

bool QuickTaskNode::init()
{
    if (!ShortcutNode::init("shortcutNode.ccbi"))
        return false;
    // Only possible after the layout is loaded, since the button is put into the layout's menu.
    makeIconButton("missionMenu.png");
    return true;
}

void QuickTaskNode::show() { showBubble(hasTaskReward()); }

bool QuickTaskNode::isConcernedBy(int event) const { return event == TaskHandler::eventTasks; }

void DailyAwardNode::show()
{
    setVisible(hasDailyAward() && GuideManager::checkGuide());
    // Has to follow setVisible(), because the pulse is switched by the visibility just set; a
    // hidden button doesn't go on pulsing.
    pulse(*getRoot()->getChildByTag(iconTag), isVisible());
}

bool DailyAwardNode::isConcernedBy(int event) const { return event == PlayerPushes::eventLimitedAwards; }

void DailyLottoNode::show()
{
    const Player& player = *Global::player;
    // Stands before the early return below, so the pulse is brought up to date even if the
    // visibility stays the same.
    pulse(*getRoot()->getChildByTag(iconTag), player.getFreeLottoCount() <= 0 || player.getLowLottoFlag() || player.getHighLottoFlag());
    bool isOpen = player.getLevel() >= OpeningLevels::lottery && player.getIsDailyLottoShown();
    // Listeners hear only of real changes: a second show() with the same result fires nothing. The
    // visibility is set before the event, so they already find the new state.
    if (isOpen == isVisible())
        return;
    setVisible(isOpen);
    fire(isOpen ? eventShown : eventHidden, this);
}

bool DailyLottoNode::isConcernedBy(int event) const
{
    return event == DailyRewardHandler::eventDrawn || event == PlayerPushes::eventSwitches;
}

int DailyDiscountNode::getEndTime() const { return Global::player->getDailyDiscountTime(); }

bool DailyDiscountNode::isConcernedBy(int event) const { return event == PlayerPushes::eventDailyDiscounts; }

// Whether a tab of the screen behind this button has a mark, since something waits there
bool SupportCenterNode::hasSomething()
{
    // A tab that is not offered never counts, and its waits() is not even called.
    return std::ranges::any_of(RewardTab::all, [](const RewardTab& tab) { return tab.isOffered() && tab.waits(); });
}

bool SupportCenterNode::init()
{
    if (!ShortcutNode::init("supportCenterShortcutNode.ccbi"))
        return false;
    startTimer(); // rewards often come and end without an event
    return true;
}

void SupportCenterNode::show() { pulse(*getRoot()->getChildByTag(iconTag), hasSomething()); }

// The pulse goes on undisturbed from second to second, as pulse() acts only when the answer
// changes.
void SupportCenterNode::onTimer() { show(); }

bool OfficerBoxNode::init()
{
    if (!ShortcutNode::init("officerSearchShortcutNode.ccbi"))
        return false;
    makeIconButton("officerbox_quick.png");
    return true;
}

void OfficerBoxNode::link() { openScreen("OfficerSearchScene"); }

// The bubble follows the player's record for officers and is asked for the free box alone, so
// other reasons for a mark there don't show on this button.
void OfficerBoxNode::show() { showBubble(Global::player->isShowBubble(Bubble::officers, OfficerBubble::FreeBox)); }

bool OfficerBoxNode::isConcernedBy(int event) const
{
    return event == OfficerSystem::eventFreeChances || event == OfficerSystem::eventState; // eventState also tells of a new day
}
