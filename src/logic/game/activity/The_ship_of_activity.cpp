#include "game/activity/The_ship_of_activity.h"

#include "client/ClientHelpers.h"
#include "client/IoBuffer.h"
#include "client/ReadMoment.h"
#include "game/activity/ActivityManager.h"
#include "game/activity/EfficientPromotion.h"
#include "game/activity/MarivoPromotionsManager.h"
#include "game/core/Tell.h"
#include "game/giantship/The_ship_of_war_player.h"

namespace {
ActivityRecord::Kind<The_ship_of_activity> the_ship_of_activity;
}

void The_ship_of_activity::bytesRead(client::IoBuffer* buffer)
{
    const bool isNewRound = m_activityEndTime <= client::currentRectifiedTimeSeconds();
    if (isNewRound && The_ship_of_war_player::instance().getClearance())
        The_ship_of_war_player::instance().getKillAwards().clear(); // whoever has sunk all ships begins with the first one again
    m_activityEndTime = client::readMomentFromNow(*buffer);
    m_endTime = client::readMomentFromNow(*buffer);
}

void The_ship_of_activity::tellTimes(EfficientPromotion& row) const
{
    row.setTime(m_activityEndTime);
    row.setAwardTime(m_endTime);
}

// The sailing era's rewards count here, too, since its page is on the giant ship's screen.
bool The_ship_of_activity::hasClaim() const
{
    const auto* route = ActivityManager::find<MarivoPromotionsManager>();
    return The_ship_of_war_player::instance().hasClaimable() || (route && route->hasClaim());
}

void The_ship_of_activity::tellEnd() const { fire(eventOver); }
