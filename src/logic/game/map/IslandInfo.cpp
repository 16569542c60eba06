/*
 * Reads an island from a reply, starting from a copy of its template, which the leading sid
 * selects. The fields must be read in the order they were written, and the owner's data follows
 * only for a player's home.
 */
#include "game/map/IslandInfo.h"

#include "client/IoBuffer.h"
#include "engine/base/Log.h"
#include "sample/Factories.h"

using namespace engine;

Ref<IslandInfo> IslandInfo::bytesReadIslandInfo(client::IoBuffer* buffer)
{
    auto* known = IslandFactory::instance()->getSample<PreviewIsland>(buffer->readUnsignedShort());
    if (!check(known != nullptr, "bad pIslandInfo sid,the sample is NULL!")) {
        buffer->fail("there is no such island");
        return nullptr;
    }
    auto island = make<IslandInfo>(*known);
    island->bytesRead(buffer);
    return island;
}

void IslandInfo::bytesRead(client::IoBuffer* buffer)
{
    setIsPlayer(buffer->readBoolean());
    setCamouflage(buffer->readBoolean());
    // Only a camouflaged island sends a level here. A player's home sends its level again below,
    // and that one wins.
    if (getCamouflage())
        setLevel(buffer->readInt());
    setIndex(buffer->readInt());
    if (!getIsPlayer())
        return;
    setStyle("world_island_0.png");
    setLevel(buffer->readUnsignedByte());
    setName(buffer->readUtf());
    m_playerHeadSid = buffer->readInt();
    m_playerFrameSid = buffer->readInt();
    m_playerBoom = buffer->readInt();
    m_playerBoomLimit = buffer->readInt();
}
