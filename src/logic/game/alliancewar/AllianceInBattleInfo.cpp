/*
 * Merges new data about an alliance into its list of fighters and puts the list in order again.
 */
#include "game/alliancewar/AllianceInBattleInfo.h"

#include "client/IoBuffer.h"
#include "kit/FindIn.h"
#include "sample/RecordReader.h"

#include <algorithm>

using namespace engine;

void AllianceInBattleInfo::bytesRead(client::IoBuffer* buffer)
{
    m_id = buffer->readInt();
    m_name = buffer->readUtf();
    // A known fighter is overwritten in place, so other holders of the same object see the new
    // values. If 1 and 2 are known and the data names 2 and 5, the list has 1, 2 and 5.
    for (const auto& fighter : readRecords<AllianceWarFightersInfo>(*buffer, buffer->readShort()))
        if (AllianceWarFightersInfo* known = getFighter(fighter->getId()))
            *known = *fighter;
        else
            m_fighters.push_back(fighter);
    // New values can change a known fighter's rank, so the whole list is sorted each time. Equal
    // fighters keep their order.
    std::ranges::stable_sort(m_fighters, [](const auto& one, const auto& other) { return one->isBefore(*other); });
}

AllianceWarFightersInfo* AllianceInBattleInfo::getFighter(int id) const { return findIn(m_fighters, id, &AllianceWarFightersInfo::getId); }
