/*
 * Keeps the player's progress on the way from harbour to harbour and derives each point's state
 * from it. The server sends a state only for the current point and the two points beside the way.
 * For the others, stateOf compares places in progreesivePointArray. jumpTo leads to a point's task
 * and then reports the arrival through ProgreesiveHandler.
 */
#include "game/activity/ProgreesivePromotionsManager.h"

#include "client/IoBuffer.h"
#include "client/ReadMoment.h"
#include "game/activity/EfficientPromotion.h"
#include "game/activity/PointWays.h"
#include "game/activity/ProgreesiveHandler.h"
#include "game/core/Global.h"
#include "game/core/Tell.h"
#include "sample/Factories.h"

using namespace engine;

namespace {
ActivityRecord::Kind<ProgreesivePromotionsManager> progreesivePromotionsManager;
}

void ProgreesivePromotionsManager::bytesRead(client::IoBuffer* buffer)
{
    m_promotionsTime = client::readMomentFromNow(*buffer);
    m_activityTime = buffer->readUtf();
    m_loginTimePoint = buffer->readUtf();
    m_rechargeTimePoint = buffer->readUtf();
    m_currentSid = buffer->readUnsignedShort();
    m_awardState = buffer->readUnsignedByte();
    m_loginState = buffer->readUnsignedByte();
    m_rechargeState = buffer->readUnsignedByte();
}

void ProgreesivePromotionsManager::tellTimes(EfficientPromotion& row) const { row.setTime(m_promotionsTime); }

void ProgreesivePromotionsManager::tellEnd() const { fire(eventOver); }

Ref<ProgreesivePoint> ProgreesivePromotionsManager::createProgreesivePoint(int sid) const
{
    ProgreesivePointFactory* factory = ProgreesivePointFactory::instance();
    // Without a factory the point is null, and each later step checks for that.
    Ref<ProgreesivePoint> point = factory ? factory->create<ProgreesivePoint>(sid) : nullptr;
    // Only the login and recharge points get a time from the server's message. Other points keep
    // what the factory gave them.
    if (point && point->getType() == ProgreesivePoint::Login)
        point->setTimePoint(m_loginTimePoint);
    if (point && point->getType() == ProgreesivePoint::Recharge)
        point->setTimePoint(m_rechargeTimePoint);
    return point;
}

ProgreesivePromotionsManager::State ProgreesivePromotionsManager::stateOf(const ProgreesivePoint& point) const
{
    switch (point.getType()) {
    case ProgreesivePoint::Login:
        return static_cast<State>(m_loginState);
    case ProgreesivePoint::Recharge:
        return static_cast<State>(m_rechargeState);
    // The points beside the way are handled above, as their state doesn't depend on the place of
    // the current point.
    default:
        return isFrontOrRearByCurrentProgreesivePoint(point.getSid());
    }
}

ProgreesivePromotionsManager::State ProgreesivePromotionsManager::isFrontOrRearByCurrentProgreesivePoint(int sid) const
{
    // This check has to come before the loop, which would report the current point as claimed.
    if (sid == m_currentSid)
        return static_cast<State>(m_awardState);
    // Whichever of the two sids comes first in the array decides. If the array were 1, 2, 3, 4 and
    // the current sid 3, then 2 would be found first and be claimed, while 4 would end at the
    // break and be locked. The array's order matters, not the size of the sids.
    for (int other : progreesivePointArray) {
        if (other == sid)
            return Claimed;
        if (other == m_currentSid)
            break;
    }
    return NotYet;
}

void ProgreesivePromotionsManager::jumpTo(int sid) const
{
    Ref<ProgreesivePoint> point = createProgreesivePoint(sid);
    // An unknown sid opens nothing, and the server isn't told of an arrival.
    if (!point)
        return;
    leadToTask(point->getJumpType());
    make<ProgreesiveHandler>()->progreesiveActivityJumpFinish();
}
