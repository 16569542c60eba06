/*
 * Reads the player's arena rank and his opponents, replacing the previous list.
 */
#include "game/arena/Arena.h"

#include "client/IoBuffer.h"

using namespace engine;

void Arena::bytesReadInfo(client::IoBuffer& buffer)
{
    constexpr int smallestItem = 6;
    m_rank = buffer.readInt();
    m_opponents.clear();
    for (int i = buffer.limitCount(buffer.readUnsignedByte(), smallestItem); i > 0; --i)
        m_opponents.push_back(bytesReadItem(buffer, false));
    m_isKnown = true;
}

Ref<RankInfoItem> Arena::bytesReadItem(client::IoBuffer& buffer, bool withPower)
{
    int rank = buffer.readInt();
    std::string name = buffer.readUtf();
    int level = buffer.readUnsignedByte();
    // The other fields are read into variables first, since C++ doesn't fix the order in which
    // arguments are evaluated. Without power in the data, 0 is stored.
    return RankInfoItem::create(rank, name, level, withPower ? buffer.readInt() : 0);
}
