/*
 * Holds the alliance's material, the player's points, four lists of donors and the shop. bytesRead
 * takes the whole record by calling in a row readers that pushes also use singly, so a change to
 * one of them affects both ways. A push about a donor changes the lists in place, and sort then
 * renews order and ranks.
 */
#include "game/alliancewar/AllianceWarResource.h"

#include "engine/base/Log.h"
#include "game/core/Global.h"
#include "sample/RecordReader.h"

#include <algorithm>

using namespace engine;
using client::IoBuffer;

void AllianceWarResource::bytesRead(IoBuffer* buffer)
{
    backPushAllianceResourceData(buffer);
    backPushAllianceResourcePersonalData(buffer);
    m_donateCount = buffer->readUnsignedByte();
    // The lists come in the order of RankType, from Day to Total.
    for (Ranks& ranks : m_ranks) {
        ranks = readRecords<AllianceWarResourceDonateRank>(*buffer, buffer->readShort());
        sort(ranks);
    }
    byteReadShop(buffer);
}

void AllianceWarResource::byteReadShop(IoBuffer* buffer) { m_shop = readRecords<AllianceProp>(*buffer, buffer->readShort()); }

void AllianceWarResource::backPushAllianceResourceData(IoBuffer* buffer)
{
    m_allianceCollect = buffer->readLongLong();
    m_allianceTechnologePoint = buffer->readLongLong();
}

void AllianceWarResource::backPushAllianceResourcePersonalData(IoBuffer* buffer) { m_personalIntegral = buffer->readInt(); }

void AllianceWarResource::donateRankBackPush(IoBuffer* buffer)
{
    AllianceWarResourceDonateRank news;
    news.bytesRead(buffer);
    bool isGone = news.getIntegral() == AllianceWarResourceDonateRank::gone;
    for (Ranks& ranks : m_ranks) {
        auto found = std::ranges::find(ranks, news.getPlayerID(), &AllianceWarResourceDonateRank::getPlayerID);
        // Each list gets a copy of its own, because points and rank differ from list to list. With
        // one shared object, a later donation would be added four times.
        if (found == ranks.end() && !isGone)
            found = ranks.insert(found, make<AllianceWarResourceDonateRank>(news));
        else if (found != ranks.end() && isGone)
            ranks.erase(found);
        else if (!isGone)
            (*found)->add(news);
        // Needed after a removal, too, to close the gap in the ranks.
        sort(ranks);
    }
}

void AllianceWarResource::sort(Ranks& ranks)
{
    // Stable, so that donors who are equal in everything compared keep their places.
    std::ranges::stable_sort(ranks, [](const auto& one, const auto& other) { return one->isBefore(*other); });
    int rank = 0;
    for (const auto& donor : ranks)
        donor->setRank(++rank);
}

// The number of donations made is the index of the next price: after 2 donations, entry 2 holds
// the third price.
int AllianceWarResource::getGemCost() const { return Global::valueAtIndex(gemCostArray, m_donateCount); }

const AllianceWarResource::Ranks* AllianceWarResource::getRankArrayByType(int type) const
{
    // Types count from 1 and the array from 0, so Week (2) leads to m_ranks[1].
    return type < Day || type > Total ? nullptr : &m_ranks[static_cast<std::size_t>(type - Day)];
}

AllianceProp* AllianceWarResource::getAlliancePropBySid(int sid) const
{
    auto found = std::ranges::find(m_shop, sid, &AllianceProp::getPropSid);
    if (found != m_shop.end())
        return found->get();
    logWarning("the alliance's shop has no prop %d", sid);
    return nullptr;
}
