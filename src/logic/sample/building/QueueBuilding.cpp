/*
 * Drives a queue in which the first order alone has a running clock. Each tick is announced, a due
 * order is delivered and removed, and the next one gets its end.
 */
#include "sample/building/QueueBuilding.h"

#include "client/ClientHelpers.h"
#include "engine/base/Values.h"
#include "game/core/Global.h"
#include "game/core/Tell.h"
#include "sample/role/Player.h"

using namespace engine;

bool QueueBuilding::startProduce(Player* player, const Ref<Product>& order)
{
    player->setProductionStatus(false);
    m_produceQueue.push_back(order);
    fire(eventRunning, this);
    return true;
}

bool QueueBuilding::produce(Player* player, int now)
{
    if (m_produceQueue.empty())
        return false;
    // This reference keeps the order alive for the listeners after it has left the queue.
    Ref<Product> order = m_produceQueue.front();
    Global::globalListenerList->changeOO(this, Produce::eventTick, order.get(), make<Integer>(now).get());
    // A listener of the tick may have changed the queue, so the order must still be the first one.
    if (now < order->finishTime || m_produceQueue.empty() || m_produceQueue.front() != order)
        return false;
    deliver(player, *order);
    std::erase(m_produceQueue, order);
    std::erase(player->getRequestPropingArray(), getIndex()); // friends can help with the next order again
    auto left = make<Integer>(static_cast<int>(m_produceQueue.size()));
    Global::globalListenerList->changeOO(this, eventDelivered, order.get(), left.get());
    beginFirst(startAfter(*order, now));
    return true;
}

bool QueueBuilding::cancelProduce(Player*, int index)
{
    if (index < 0 || index >= static_cast<int>(m_produceQueue.size()))
        return false;
    m_produceQueue.erase(m_produceQueue.begin() + index);
    fire(cancelEvent(), this);
    // Cancelling a waiting order leaves the clock of the first one alone.
    if (index == 0)
        beginFirst(client::currentTimeSeconds());
    return true;
}

void QueueBuilding::beginFirst(int start)
{
    if (m_produceQueue.empty())
        return;
    // A start at 100 and a produceTime of 60 mean an end at 160.
    m_produceQueue.front()->finishTime = client::timeIn(m_produceQueue.front()->produceTime, start);
    fire(eventRunning, this);
}
