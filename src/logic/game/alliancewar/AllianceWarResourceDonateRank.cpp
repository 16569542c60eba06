/*
 * Holds one donor of a list: bytesRead fills the record, add merges a newer one into it, and
 * isBefore gives the order. The rank isn't part of the data; it is set after sorting.
 */
#include "game/alliancewar/AllianceWarResourceDonateRank.h"

#include "client/IoBuffer.h"
#include "game/core/Global.h"
#include "kit/ClampToInt.h"
#include "sample/role/Player.h"

#include <tuple>

void AllianceWarResourceDonateRank::bytesRead(client::IoBuffer* buffer)
{
    m_playerID = buffer->readInt();
    m_name = buffer->readUtf();
    m_militaryRank = buffer->readUnsignedByte();
    m_level = buffer->readByte();
    m_fightPower = buffer->readInt();
    m_integral = buffer->readInt();
}

void AllianceWarResourceDonateRank::add(const AllianceWarResourceDonateRank& news)
{
    m_name = news.m_name;
    m_militaryRank = news.m_militaryRank;
    m_level = news.m_level;
    m_fightPower = news.m_fightPower;
    // Summed in 64 bits, since 2,000,000,000 + 500,000,000 would overflow an int; clampToInt
    // brings the sum back into range.
    m_integral = clampToInt(std::int64_t(m_integral) + news.m_integral);
}

bool AllianceWarResourceDonateRank::isBefore(const AllianceWarResourceDonateRank& other) const
{
    // Compared from left to right, higher values first: with equal points, power 900 comes before
    // 700.
    auto key = [](const AllianceWarResourceDonateRank& rank) {
        bool isPlayer = Global::player && rank.m_playerID == Global::player->getId();
        return std::tuple(isPlayer, rank.m_integral, rank.m_fightPower, rank.m_level);
    };
    return key(*this) > key(other);
}
