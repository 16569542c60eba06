/*
 * Holds the table behind the tabs: for each one its caption, picture, page factory and two checks,
 * one for the mark that something can be taken and one for whether the tab is offered. The checks
 * are plain functions that read the game's state when called, so callers must ask again to notice
 * a change.
 */
#include "scene/reward/RewardTab.h"

#include "game/activity/RecruitWelfare.h"
#include "game/core/Global.h"
#include "game/reward/DailyRewards.h"
#include "sample/role/Player.h"
#include "scene/activity/RecruitWelfareScene.h"
#include "scene/reward/ActivationPage.h"
#include "scene/reward/ActivityGrowUpPlanScene.h"
#include "scene/reward/EnergyPage.h"
#include "scene/reward/GiftCodePage.h"
#include "scene/reward/LimitedAwardPage.h"
#include "scene/reward/LoginAwardPage.h"
#include "scene/reward/LottoPage.h"
#include "scene/social/ComradeRecruitAwardScene.h"
#include "scene/social/LittleFriendsNode.h"

namespace {

bool always() { return true; }
// For gift codes, where no waiting reward is ever marked.
bool never() { return false; }
bool isFirstWeek() { return RecruitWelfare::instance().isActivity(); }
// Level 30 already counts, level 29 doesn't.
bool canRecruit() { return Global::player->getLevel() >= 30; }
bool hasCodes() { return Global::player->getGiftBagButtonFlag(); }

} // namespace

// The rows must follow the order of RewardTab::Id, since the table is indexed with it: Lotto is 2
// and so must be the third row. A limited award uses the same check twice, so its tab is offered
// just while there is something to take.
const std::array<RewardTab, RewardTab::count> RewardTab::all { {
    { "daily_login", "welfare_login.png", LoginAwardPage::create, DailyRewards::hasLoginAward, always },
    { "daily_activation", "welfare_activity.png", ActivationPage::create, DailyRewards::hasFullBox, always },
    { "daily_lotto", "welfare_lotto.png", LottoPage::create, DailyRewards::hasFreeDraw, always },
    { "support_center_charge", "welfare_energy.png", EnergyPage::create, DailyRewards::hasEnergy, always },
    { "support_center_gift_code", "welfare_code.png", GiftCodePage::create, never, hasCodes },
    { "dailyScene_limite_award", "welfare_limited.png", LimitedAwardPage::create, DailyRewards::hasLimitedAward,
        DailyRewards::hasLimitedAward },
    { "activity_recruit_title", "welfare_recruit.png", RecruitWelfareScene::create, RecruitWelfare::isHaveRecruitWelfareAward,
        isFirstWeek },
    { "support_center_recruit_comrades", "welfare_comrades.png", LittleFriendsNode::create,
        ComradeRecruitAwardScene::isHaveComradesRecruitAward, canRecruit },
    { "support_center_grow_up", "welfare_growth.png", ActivityGrowUpPlanScene::create, ActivityGrowUpPlanScene::isHaveGrowUpPlanAward,
        always },
} };
