/*
 * Takes the type byte of the server's news, finds its reader in a table, lets that change the
 * OfficerSystem and then fires the event of the same row.
 */
#include "game/officer/OfficerPort.h"

#include "client/IoBuffer.h"
#include "client/StandingClock.h"
#include "engine/base/Log.h"
#include "game/core/Global.h"
#include "game/core/Tell.h"
#include "game/officer/OfficerSystem.h"
#include "sample/role/Player.h"

#include <map>

using client::IoBuffer;

namespace {

struct News {
    void (OfficerSystem::*read)(IoBuffer* buffer);
    int event;
};

const std::map<int, News> news {
    { 63, { &OfficerSystem::bytesReadOfficerSystem, OfficerSystem::eventState } },
    { 65, { &OfficerSystem::bytesReadActiveSkillEffect, OfficerSystem::eventInUse } },
    { 72, { &OfficerSystem::bytesReadShopProp, OfficerSystem::eventShop } },
    { 76, { &OfficerSystem::bytesReadOfficerFAQ, OfficerSystem::eventFieldGuide } },
    { 100, { &OfficerSystem::bytesReadOfficerMineData, OfficerSystem::eventMines } },
    { 113, { &OfficerSystem::bytesReadOfficerFormationData, OfficerSystem::eventFormations } },
};

} // namespace

void OfficerPort::transmit(client::Connect&, IoBuffer& buffer)
{
    // News that comes before there is a player is dropped unread.
    if (!Global::player)
        return;
    int type = buffer.readUnsignedByte();
    engine::logInfo("OfficerSystem::transmit      type=%d", type);
    auto found = news.find(type);
    // A type without a row is logged and dropped, with the rest of its buffer unread and no event
    // fired.
    if (found == news.end())
        return;
    client::StandingClock clock;
    (OfficerSystem::instance().*found->second.read)(&buffer);
    // Of the rows only type 113 takes this step. It stands before the event, so listeners find the
    // adjustment already reset.
    if (found->second.event == OfficerSystem::eventFormations)
        Global::player->resetAdjustment();
    fire(found->second.event);
}
