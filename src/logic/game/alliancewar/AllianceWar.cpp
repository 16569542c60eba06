/*
 * Keeps the player's record of what the alliance has for its wars. The login and the WarChest push
 * both go through bytesRead, which takes a flag for having an alliance and hands the rest to
 * BiddingWar and AllianceWarResource. The buildings are made here from templates at level 0, and
 * later answers fill in their levels by sid.
 */
#include "game/alliancewar/AllianceWar.h"

#include "classLoad/ClassLoader.h"
#include "client/IoBuffer.h"
#include "common/Pushes.h"
#include "engine/base/Log.h"
#include "game/alliancewar/BiddingWar.h"
#include "game/core/Global.h"
#include "game/core/Tell.h"
#include "kit/FindIn.h"
#include "sample/Factories.h"

#include <algorithm>

using namespace engine;

namespace {

Delegating<AllianceWar> allianceWar("AllianceWar");

// The server sends all that an alliance has for its wars when the player joins one, and at the beginning of each day.
void replace(Player&, client::IoBuffer& buffer)
{
    // bytesRead doesn't expect this boolean. Left in the buffer, it would be taken for the
    // alliance flag, and every later field would be misread.
    buffer.readBoolean();
    AllianceWar::instance().bytesRead(buffer);
    for (int event : { AllianceWar::eventPoints, AllianceWar::eventShop, AllianceWar::eventRanks })
        fire(event);
}

} // namespace

const ForePort::Pushes allianceWarPushes { { NewsPush::WarChest, replace } };

void AllianceWar::bytesRead(client::IoBuffer& buffer)
{
    // Reset before the flag is looked at, so that a player without an alliance keeps nothing of a
    // former one.
    m_resource = {};
    m_isRefused = false;
    m_hasAlliance = buffer.readBoolean();
    if (!m_hasAlliance)
        return m_buildings.clear();
    // The older war's data lies between the flag and the material, so it has to be consumed at
    // just this point.
    if (!Global::useNewAllianceWar)
        BiddingWar::instance().bytesRead(buffer);
    m_resource.bytesRead(&buffer);
    // Buildings that are there already stay, and with them their levels, when a push replaces the
    // rest.
    if (m_buildings.empty())
        createAllianceWarTechBuildingInfoArrayLocally();
}

// Keeps the known levels of the buildings until the server tells them anew.
void AllianceWar::takeOver(const PlayerPart& before)
{
    // The cast needs `before` to be an AllianceWar, too. This object must have run bytesRead
    // first, because m_hasAlliance is false until then.
    const Buildings& buildings = static_cast<const AllianceWar&>(before).m_buildings;
    if (m_hasAlliance && !buildings.empty())
        m_buildings = buildings;
}

void AllianceWar::createAllianceWarTechBuildingInfoArrayLocally()
{
    for (int sid : techBuildingSidArray)
        if (auto building = AllianceWarFactory::instance()->create<AllianceWarTechBuildingInfo>(sid);
            check(building, "a building for wars without a template")) {
            building->setLevel(0);
            m_buildings.push_back(building);
        }
}

void AllianceWar::bytesReadAllianceWarTechBuildingInfoArray(client::IoBuffer* buffer)
{
    for (int i = buffer->limitCount(buffer->readByte(), 7); i > 0; --i) {
        int sid = buffer->readShort();
        // The record of an unknown building is read into this throwaway object, so that the buffer
        // still moves on to the next record.
        AllianceWarTechBuildingInfo unknown;
        AllianceWarTechBuildingInfo* building = getOneTechBuildingInfoWithSid(sid);
        check(building, "a building for wars that the data doesn't have");
        (building ? building : &unknown)->bytesRead(buffer);
    }
}

AllianceWarTechBuildingInfo* AllianceWar::getOneTechBuildingInfoWithSid(int sid) const
{
    return findIn(m_buildings, sid, &AllianceWarTechBuildingInfo::getSid);
}
