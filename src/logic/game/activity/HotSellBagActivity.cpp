/*
 * Reads the end of the bag sale and passes it to the promotion's row as its time.
 */
#include "game/activity/HotSellBagActivity.h"

#include "client/IoBuffer.h"
#include "client/ReadMoment.h"
#include "game/activity/EfficientPromotion.h"

namespace {
ActivityRecord::Kind<HotSellBagActivity> hotSellBagActivity;
}

void HotSellBagActivity::bytesRead(client::IoBuffer* buffer)
{
    // Not kept, but read to reach the end moment.
    buffer->readInt();
    m_endTime = client::readMoment(*buffer);
}

void HotSellBagActivity::tellTimes(EfficientPromotion& row) const { row.setTime(m_endTime); }
