/*
 * Builds a ranking row from a server record and writes the time of the last addition as translated
 * month, day, hour and minute.
 */
#include "game/social/TimedRank.h"

#include "client/IoBuffer.h"
#include "game/core/Global.h"
#include "game/core/PortClock.h"
#include "kit/timeKit.h"

namespace {

std::string timeText(int seconds)
{
    const std::tm time = portTime(seconds);
    // tm_mon counts from 0, so March arrives as 2 and is shown as 3.
    return Global::translate("last_kill_time", timeKit::getTimeFormat(time.tm_mon + 1), timeKit::getTimeFormat(time.tm_mday),
        timeKit::getTimeFormat(time.tm_hour), timeKit::getTimeFormat(time.tm_min));
}

} // namespace

engine::Ref<RankInfoItem> readTimedRank(client::IoBuffer& buffer)
{
    const int rank = buffer.readUnsignedByte();
    const std::string name = buffer.readUtf();
    const int times = buffer.readInt(), last = buffer.readInt();
    // A count or time of 0 gives the null_data text.
    return RankInfoItem::create(rank, name, 0, times, times && last ? timeText(last) : Global::translate("null_data"));
}
