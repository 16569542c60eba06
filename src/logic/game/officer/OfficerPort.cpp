/*
 * Handles one push from the server about officers: its type byte picks an entry of the table,
 * whose reader takes the rest of the buffer into OfficerSystem and whose event then tells the
 * listeners.
 */
#include "game/officer/OfficerPort.h"

#include "client/IoBuffer.h"
#include "client/StandingClock.h"
#include "common/Pushes.h"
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

// A new push type needs a line here; a type without one is logged and its data is left unread.
const std::map<int, News> news {
    { OfficerPush::State, { &OfficerSystem::bytesReadOfficerSystem, OfficerSystem::eventState } },
    { OfficerPush::InUse, { &OfficerSystem::bytesReadActiveSkillEffect, OfficerSystem::eventInUse } },
    { OfficerPush::Offers, { &OfficerSystem::bytesReadShopProp, OfficerSystem::eventShop } },
    { OfficerPush::FieldGuide, { &OfficerSystem::bytesReadOfficerFAQ, OfficerSystem::eventFieldGuide } },
    { OfficerPush::Mines, { &OfficerSystem::bytesReadOfficerMineData, OfficerSystem::eventMines } },
    { OfficerPush::Formations, { &OfficerSystem::bytesReadOfficerFormationData, OfficerSystem::eventFormations } },
};

} // namespace

void OfficerPort::transmit(client::Connect&, IoBuffer& buffer)
{
    if (!Global::player)
        return;
    int type = buffer.readUnsignedByte();
    engine::logInfo("OfficerSystem::transmit      type=%d", type);
    auto found = news.find(type);
    if (found == news.end())
        return;
    client::StandingClock clock;
    (OfficerSystem::instance().*found->second.read)(&buffer);
    // New formations also reset the player's adjustment. This comes before the event, so listeners
    // find the player after the reset.
    if (found->second.event == OfficerSystem::eventFormations)
        Global::player->resetAdjustment();
    fire(found->second.event);
}
