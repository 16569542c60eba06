/*
 * Holds the player's copy of an alliance's battle forces: islands, pool of ships, yard orders,
 * fight percentage and garrison. bytesRead fills all of these but the garrison, which comes from
 * readGarrison or takeOver, and it fires no event. The replace functions and readGarrison
 * overwrite their own part and then fire the matching event. Fields must be read in exactly the
 * order in which they lie in the buffer. Whether the alliance holds an island is worked out by
 * comparing names in the list of islands, and this decides whether the garrison counts towards the
 * room for more ships.
 */
#include "game/alliancebattle/AllianceFight.h"

#include "client/IoBuffer.h"
#include "common/AllianceLimits.h"
#include "game/alliance/Alliance.h"
#include "game/alliancebattle/Garrison.h"
#include "game/core/Global.h"
#include "game/core/Tell.h"
#include "kit/ClampToInt.h"
#include "kit/FindIn.h"
#include "sample/RecordReader.h"

#include <algorithm>
#include <numeric>

using namespace engine;

namespace {

Ref<IslandItem> readItem(client::IoBuffer& buffer)
{
    auto island = make<IslandItem>();
    island->sid = buffer.readShort();
    island->holder = buffer.readUtf();
    return island;
}

} // namespace

AllianceFight* AllianceFight::own()
{
    Alliance* alliance = Alliance::own();
    return alliance ? &alliance->getFight() : nullptr;
}

void AllianceFight::bytesRead(client::IoBuffer* buffer)
{
    m_islands.clear();
    for (int i = buffer->limitCount(buffer->readByte(), 3); i > 0; --i)
        m_islands.push_back(readItem(*buffer));
    m_fightBuffer = buffer->readByte();
    m_isAutoFull = buffer->readBoolean();
    m_ships = readRecords<Troop>(*buffer, buffer->readByte());
    readOrders(buffer);
}

void AllianceFight::readOrders(client::IoBuffer* buffer)
{
    m_orders.clear();
    // A flag comes first for each yard, and the Product follows only if it is set, so the yards
    // must be read in this order. A yard without an order gets no entry in the map.
    for (int building : { Refit, Advance }) {
        if (!buffer->readBoolean())
            continue;
        m_orders[building] = make<Product>();
        m_orders[building]->bytesRead(buffer);
    }
}

void AllianceFight::replaceIsland(client::IoBuffer* buffer)
{
    Ref<IslandItem> island = readItem(*buffer);
    // An island that isn't in the list is dropped without an event. A known one is erased and
    // added again, so it moves to the end of the list.
    if (std::erase_if(m_islands, [&](const Ref<IslandItem>& other) { return other->sid == island->sid; }) == 0)
        return;
    m_islands.push_back(island);
    fire(eventShips);
}

void AllianceFight::replaceShips(client::IoBuffer* buffer)
{
    m_ships = readRecords<Troop>(*buffer, buffer->readByte());
    fire(eventShips);
}

void AllianceFight::replaceOrders(client::IoBuffer* buffer)
{
    readOrders(buffer);
    fire(eventOrders);
}

void AllianceFight::replaceFightBuffer(client::IoBuffer* buffer)
{
    m_fightBuffer = buffer->readByte();
    fire(eventFightBuffer);
}

void AllianceFight::readGarrison(client::IoBuffer* buffer)
{
    // The whole reply is read into a local Garrison before the first event is fired, so no
    // listener runs while the buffer is half read.
    Garrison garrison;
    garrison.bytesRead(buffer);
    m_fightBuffer = garrison.fightBuffer;
    fire(eventFightBuffer);
    m_garrison = std::move(garrison.fleets);
    m_isAutoFull = garrison.isAutoFull;
    fire(eventShips);
}

Troop* AllianceFight::find(int sid) const { return findIn(m_ships, sid, &Troop::getSid); }

int AllianceFight::getAllianceFleetNum(int sid) const
{
    const Troop* ships = find(sid);
    return ships ? ships->getNum() : 0;
}

void AllianceFight::setAllianceFleetNum(int sid, int num)
{
    if (Troop* ships = find(sid))
        ships->setNum(num);
}

// An alliance that has lost its island has no garrison any more, even if the game still keeps the old numbers.
int AllianceFight::getGarrisonShipArrayNum(int sid) const
{
    if (!IsAttacked())
        return 0;
    // Several fleets can have ships of the same kind, so fleets of 30 and 20 give 50. The sum runs
    // in 64 bits and goes back to int only at the end.
    return clampToInt(std::accumulate(m_garrison.begin(), m_garrison.end(), std::int64_t(0),
        [sid](std::int64_t sum, const Ref<Fleet>& fleet) { return sum + (fleet->getSid() == sid ? fleet->getNum() : 0); }));
}

int AllianceFight::getRoom(int sid) const
{
    // Ships in the pool and in the garrison share one limit: with 200 and 50 of them, the room is
    // mostShips less 250. The 64-bit start keeps the subtraction from overflowing.
    return clampToInt(std::int64_t(AllianceLimits::mostShips) - getAllianceFleetNum(sid) - getGarrisonShipArrayNum(sid));
}

const IslandItem* AllianceFight::IsAttacked() const { return findIn(m_islands, m_owner.getName(), &IslandItem::holder); }

const char* AllianceFight::whyNoAttack() const
{
    // Holding an island rules out an attack whatever the percentage is. Otherwise 0 still lets the
    // fleet sail, and -1 doesn't.
    if (IsAttacked())
        return "hold ground";
    return m_fightBuffer < 0 ? "limit horn" : nullptr;
}

std::string AllianceFight::getHolder(int island) const
{
    auto found = std::ranges::find(m_islands, island, &IslandItem::sid);
    return found == m_islands.end() ? std::string() : (*found)->holder;
}

void AllianceFight::renameHolder(const std::string& before, const std::string& after)
{
    // IsAttacked finds the alliance's island by name, so without this step a renamed alliance
    // would seem to hold nothing.
    for (const Ref<IslandItem>& island : m_islands)
        if (island->holder == before)
            island->holder = after;
}

Product* AllianceFight::getOrder(Building building) const { return findIn(m_orders, building); }

void AllianceFight::deliver(int now)
{
    bool hasDelivered = false;
    for (Building building : { Refit, Advance }) {
        // This Ref keeps the order alive after its entry is erased from the map; its sid and count
        // are still needed below.
        Ref<Product> order(getOrder(building));
        if (!order || order->finishTime > now)
            continue;
        m_orders.erase(building);
        // setAllianceFleetNum ignores kinds that the pool doesn't have, so an entry with 0 ships
        // is made first. An order of 20 then gives 20, or 35 if the pool had 15 already.
        if (!find(order->sid))
            m_ships.push_back(make<Troop>(order->sid, 0));
        setAllianceFleetNum(order->sid, clampToInt(std::int64_t(getAllianceFleetNum(order->sid)) + order->count));
        hasDelivered = true;
    }
    if (!hasDelivered)
        return;
    // The events wait until both yards are done, so listeners find the orders and the pool in
    // their final state.
    fire(eventOrders);
    fire(eventShips);
}
