/*
 * Reads the start and the end of the days of peace, and gives the list's row the end as its time
 * and the start as its award time.
 */
#include "game/activity/PeaceFlagActivity.h"

#include "client/IoBuffer.h"
#include "client/ReadMoment.h"
#include "game/activity/EfficientPromotion.h"

namespace {
ActivityRecord::Kind<PeaceFlagActivity> peaceFlagActivity;
}

void PeaceFlagActivity::bytesRead(client::IoBuffer* buffer)
{
    m_startTime = client::readMoment(*buffer);
    m_endTime = client::readMoment(*buffer);
}

void PeaceFlagActivity::tellTimes(EfficientPromotion& row) const
{
    row.setTime(m_endTime);
    row.setAwardTime(m_startTime);
}
