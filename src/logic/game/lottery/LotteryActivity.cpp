/*
 * Ties a lottery to the list of activities, and finds the lottery that a screen should use.
 */
#include "game/lottery/LotteryActivity.h"

#include "client/ClientHelpers.h"
#include "game/activity/ActivityManager.h"
#include "game/activity/EfficientPromotion.h"
#include "game/core/Global.h"
#include "game/core/Tell.h"

namespace {
ActivityRecord::Kind<LotteryActivity> lotteryActivity;
}

// The lottery tells its end by the device's clock, but the row needs it by the server's clock.
void LotteryActivity::tellTimes(EfficientPromotion& row) const
{
    // With the device's clock at 1000 and the end at 1600, 600 seconds are left, which are then
    // counted from the server's clock.
    const std::int64_t left = std::int64_t(m_lottery->getActivityTime()) - client::currentTimeSeconds();
    row.setTime(m_lottery->isOn() ? client::timeIn(left, client::currentRectifiedTimeSeconds()) : 0);
}

void LotteryActivity::tellEnd() const { fire(eventOver); }

LotteryROA_Manager* LotteryActivity::lottery(bool isActivity)
{
    const auto* activity = isActivity ? ActivityManager::find<LotteryActivity>() : nullptr;
    // If the activity is gone the result is null; the player's own lottery doesn't take its place.
    LotteryROA_Manager* found = activity ? activity->m_lottery.get() : isActivity ? nullptr : &LotteryROA_Manager::instance();
    return found && found->isOn() ? found : nullptr;
}
