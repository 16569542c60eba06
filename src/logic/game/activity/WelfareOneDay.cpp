/*
 * Reads the gifts, tasks and discount of a newcomer's first week from the server's buffer and
 * works out whether a reward is waiting for the player.
 */
#include "game/activity/WelfareOneDay.h"

#include "client/IoBuffer.h"
#include "game/core/Global.h"

#include <algorithm>

using client::IoBuffer;

void RecruitAwardInfo::bytesRead(IoBuffer& buffer)
{
    state = buffer.readByte();
    limitVipLevel = buffer.readByte();
    awards = AwardObj::bytesReadAwards(&buffer);
}

bool RecruitAwardInfo::waits(int vipLevel) const
{
    // The level alone opens a gift with a limit, so NotClaimable doesn't hold it back: with limit
    // 3, a player of VIP level 3 can take it until it is Claimed.
    return limitVipLevel > 0 ? state != Claimed && vipLevel >= limitVipLevel : state == Claimable;
}

void RecruitTask::bytesRead(IoBuffer& buffer)
{
    int schedule = buffer.readInt();
    int condition = buffer.readInt();
    description = Global::translate(buffer.readUtf(), schedule, condition);
    state = buffer.readByte();
    awards = AwardObj::bytesReadAwards(&buffer);
}

void WelfareOneDay::bytesRead(IoBuffer& buffer)
{
    free.bytesRead(buffer);
    vip.bytesRead(buffer);
    byteReadTaskWelfare(buffer);
    discount.isBuy = buffer.readBoolean();
    discount.propSid = buffer.readShort();
}

void WelfareOneDay::byteReadTaskWelfare(IoBuffer& buffer)
{
    // A later read replaces the tasks instead of adding to them.
    tasks.clear();
    for (int i = buffer.limitCount(buffer.readByte(), 11); i > 0; --i)
        tasks.emplace_back().bytesRead(buffer);
}

bool WelfareOneDay::hasTaskAward() const { return std::ranges::count(tasks, RecruitAwardInfo::Claimable, &RecruitTask::state) > 0; }
