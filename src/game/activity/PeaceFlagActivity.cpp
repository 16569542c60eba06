/*
 * Reads an activity's start and end, and hands both to its row in the list, where the start serves
 * as the award time.
 */
#include "game/activity/PeaceFlagActivity.h"

#include "client/IoBuffer.h"
#include "game/activity/EfficientPromotion.h"

namespace {
ActivityRecord::Kind<PeaceFlagActivity> _PeaceFlagActivity;
}

void PeaceFlagActivity::bytesRead(client::IoBuffer* buffer)
{
    m_startTime = buffer->readInt();
    m_endTime = buffer->readInt();
}

void PeaceFlagActivity::tellTimes(EfficientPromotion& row) const
{
    row.setTime(m_endTime);
    row.setAwardTime(m_startTime);
}
