/*
 * Passes pushes about the first week on to RecruitWelfare: either the whole week or the tasks of
 * one day. The push counts days from 1, so its day 1 becomes getDay(0).
 */
#include "game/activity/RecruitPort.h"

#include "client/IoBuffer.h"
#include "client/StandingClock.h"
#include "common/Pushes.h"
#include "engine/base/Log.h"
#include "game/activity/RecruitWelfare.h"
#include "game/core/Global.h"
#include "game/core/Tell.h"

void RecruitPort::transmit(client::Connect&, client::IoBuffer& buffer)
{
    if (!Global::player)
        return;
    const int type = buffer.readUnsignedByte();
    engine::logInfo("RecruitWelfare::transmit      type=%d", type);
    client::StandingClock clock;
    RecruitWelfare& welfare = RecruitWelfare::instance();
    if (type == RecruitPush::Week)
        welfare.bytesRead(buffer);
    else if (WelfareOneDay* day = type == RecruitPush::Tasks ? welfare.getDay(buffer.readByte() - 1) : nullptr)
        day->byteReadTaskWelfare(buffer);
    else
        return;
    // Reached only when something was read. An unknown type or a missing day returns before it.
    fire(RecruitWelfare::eventChanged);
}
