/*
 * Fills the picture of a foreign port from one message and answers questions about it. Each
 * message replaces the whole picture, lists included, so nothing of the port seen before remains.
 * The fields have no markers, which means that they must be read in exactly this order.
 */
#include "game/spy/spyInvestigationData.h"

#include "client/ClientHelpers.h"
#include "client/IoBuffer.h"
#include "sample/Factories.h"

#include <algorithm>
#include <ranges>

using namespace engine;

void spyInvestigationData::bytesReadSpyInvestigationData(client::IoBuffer* buffer)
{
    m_name = buffer->readUtf();
    m_level = buffer->readUnsignedByte();
    m_rank = buffer->readUnsignedByte();
    m_combat = buffer->readInt();
    m_allianceLevel = buffer->readUnsignedByte();
    m_prosperity = buffer->readInt();
    m_mostProsperity = buffer->readInt();
    m_head = buffer->readUnsignedShort();
    m_frame = buffer->readUnsignedShort();
    m_buildings.clear();
    // 4 is the size of a building's record in bytes: a short and two single bytes. The numbers in
    // the loops below are record sizes too.
    for (int i = buffer->limitCount(buffer->readUnsignedByte(), 4); i > 0; --i) {
        Ref<Building> building = BuildingFactory::instance()->create<Building>(buffer->readUnsignedShort());
        int level = buffer->readUnsignedByte();
        int index = buffer->readUnsignedByte();
        // Level and index are already read here, so a building of an unknown sid can be left out
        // without shifting the records after it.
        if (!building)
            continue;
        building->setLevel(level);
        building->setIndex(index);
        m_buildings.push_back(building);
    }
    m_troops.clear();
    for (int i = buffer->limitCount(buffer->readUnsignedByte(), 6); i > 0; --i) {
        auto troop = make<Troop>();
        troop->setNum(buffer->readInt());
        troop->setSid(buffer->readShort());
        m_troops.push_back(troop);
    }
    m_spyIds.clear();
    for (int i = buffer->limitCount(buffer->readUnsignedByte(), 4); i > 0; --i)
        m_spyIds.push_back(buffer->readInt());
    // The message has the torpedo between the two kinds of sabotage, unlike the order in which the
    // members are declared.
    for (int* end : { &m_destructionTime, &m_torpedoTime, &m_destructionTimeAdd })
        *end = client::timeIn(buffer->readInt());
}

// Searches from the back, so the building read last wins if two have the same index. The list owns
// the result, and the next message clears that list; hold a Ref to keep the building longer.
Building* spyInvestigationData::getBuildingByIndex(int index) const
{
    for (const Ref<Building>& building : m_buildings | std::views::reverse)
        if (building->getIndex() == index)
            return building.get();
    return nullptr;
}

// Tells whether the spy belongs to the port shown now, which decides whether its torpedo time may
// be changed for him.
bool spyInvestigationData::isThere(int spyId) const { return std::ranges::count(m_spyIds, spyId) > 0; }
