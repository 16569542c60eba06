/*
 * Adds to the queue of QueueBuilding what is special to props: which ones the building offers, and
 * how a finished order reaches the player.
 */
#include "sample/building/PropBuilding.h"

#include "sample/Factories.h"
#include "sample/prop/Prop.h"

#include "engine/base/Log.h"

using namespace engine;

void PropBuilding::bytesRead(client::IoBuffer* buffer)
{
    Building::bytesRead(buffer);
    // The queue follows the building's own data in the buffer, so this must come second.
    readQueue(buffer);
}

void PropBuilding::readDateFromProt(client::IoBuffer* buffer) { readQueue(buffer); }

bool PropBuilding::checkProduce(Player* player, int sid, int count)
{
    auto* prop = PropFactory::instance()->getSample<Prop>(sid);
    if (!check(prop != nullptr, "bad prop sid,create prop fail!"))
        return false;
    std::vector<int> offered = getTechnologySidArrayByLevel(getLevel(), m_buildPropSid);
    // The level check comes first, so the costs of a prop that isn't offered are never looked at.
    return std::ranges::find(offered, sid) != offered.end() && prop->checkProduceResource(player, count);
}

void PropBuilding::deliver(Player* player, const Product& order)
{
    Ref<Prop> prop = PropFactory::instance()->create<Prop>(order.sid);
    // After a bad sid the player gets nothing, but the caller still removes the order.
    if (check(prop, "bad prop sid,create prop fail!"))
        prop->finish(player, order.count);
}

// The next order begins when the one before was due, even if the game has noticed that later.
int PropBuilding::startAfter(const Product& delivered, int now) const { return delivered.finishTime ? delivered.finishTime : now; }
