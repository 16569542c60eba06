/*
 * Runs the queue of research and keeps the player's own technologies by sid. A finished order
 * raises such a technology, or first creates it from its template, and the player's adjustments
 * are then worked out again.
 */
#include "sample/building/TechnologyBuilding.h"

#include "client/ClientHelpers.h"
#include "client/IoBuffer.h"
#include "engine/base/Log.h"
#include "sample/Factories.h"
#include "sample/building/Building.h"
#include "sample/role/Player.h"

using namespace engine;

void TechnologyBuilding::bytesRead(client::IoBuffer* buffer)
{
    Building::bytesRead(buffer);
    readDateFromProt(buffer);
}

void TechnologyBuilding::readDateFromProt(client::IoBuffer* buffer)
{
    readQueue(buffer);
    // The server sends the whole state, so old entries must go first.
    m_researchTech.clear();
    for (int i = buffer->limitCount(buffer->readUnsignedByte(), 3); i > 0; --i)
        if (Ref<Technology> technology = Technology::bytesReadTechnology(buffer))
            m_researchTech[technology->getSid()] = technology;
}

Technology* TechnologyBuilding::getTechnology(int sid) const
{
    auto found = m_researchTech.find(sid);
    return found == m_researchTech.end() ? TechnologyFactory::instance()->getSample<Technology>(sid) : found->second.get();
}

bool TechnologyBuilding::checkProduce(Player* player, int sid, int)
{
    Technology* technology = getTechnology(sid);
    std::vector<int> offered = getTechnologySidArrayByLevel(getLevel(), allTech);
    return technology && std::ranges::find(offered, sid) != offered.end() && technology->checkResearchResource(player);
}

void TechnologyBuilding::deliver(Player* player, const Product& order)
{
    // The brackets insert an empty entry for a new sid. It has to be erased if no technology can
    // be made, or getTechnology() would find it and return null.
    Ref<Technology>& technology = m_researchTech[order.sid];
    if (!technology)
        technology = TechnologyFactory::instance()->create<Technology>(order.sid);
    if (!check(technology, "bad Technology sid,the sample is NULL!")) {
        m_researchTech.erase(order.sid);
        return;
    }
    technology->finish();
    player->resetAdjustment();
}

// Research that was noticed late isn't made up for: the next order begins now, not at the end of
// the one before.
int TechnologyBuilding::startAfter(const Product&, int) const { return client::currentTimeSeconds(); }
