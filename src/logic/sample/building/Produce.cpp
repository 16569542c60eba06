/*
 * Reads orders from the server, compares them and picks what a building offers at its level.
 * Orders keep an absolute end on the client's clock, made from the seconds left, so the queue
 * needs no countdown.
 */
#include "sample/building/Produce.h"

#include "client/ClientHelpers.h"
#include "client/IoBuffer.h"
#include "game/core/Global.h"
#include "sample/building/ProductComparator.h"
#include "sample/role/Player.h"

#include <compare>

using namespace engine;

void Product::bytesRead(client::IoBuffer* buffer)
{
    sid = buffer->readUnsignedShort();
    count = buffer->readUnsignedShort();
    produceTime = buffer->readInt();
    int left = buffer->readInt();
    finishTime = left < 0 ? 0 : client::timeIn(left);
}

bool Product::isStill(const Product& asked) const
{
    // Seconds of tolerance for the end, which is worked out anew at each reading. If the asked
    // order ends at 100, an end up to 102 still matches.
    constexpr int inaccuracy = 2;
    return sid == asked.sid && count == asked.count && finishTime <= asked.finishTime + inaccuracy;
}

int ProductComparator::compare(Object* a, Object* b)
{
    const auto* first = as<Product>(a);
    const auto* second = as<Product>(b);
    if (!first || !second || first->finishTime == second->finishTime)
        return 0;
    return first->finishTime < second->finishTime ? -1 : 1;
}

int Produce::getProduceQueueMax(Player* player) { return Global::valueAtIndex(produceQueue, player->getUser_state()); }

bool Produce::produceFinishRightNow(Player* player)
{
    if (m_produceQueue.empty())
        return false;
    int now = client::currentTimeSeconds();
    // The end must be moved before produce() runs, as that delivers nothing while now is below
    // finishTime.
    m_produceQueue.front()->finishTime = now;
    return produce(player, now);
}

std::vector<int> Produce::getProduceSidArrayByLevel(const std::vector<int>& pairs)
{
    std::vector<int> sids;
    for (std::size_t i = 1; i < pairs.size(); i += 2)
        sids.push_back(pairs[i]);
    return sids;
}

std::vector<int> Produce::getTechnologySidArrayByLevel(int level, const std::vector<int>& pairs)
{
    std::vector<int> sids;
    // Stops at the first level that is too high, hence the need for sorted pairs. For
    // 1,10,3,11,5,12 and level 3 the result is 10 and 11.
    for (std::size_t i = 1; i < pairs.size() && pairs[i - 1] <= level; i += 2)
        sids.push_back(pairs[i]);
    return sids;
}

void Produce::readQueue(client::IoBuffer* buffer)
{
    m_produceQueue.clear();
    for (int i = buffer->limitCount(buffer->readUnsignedByte(), 12); i > 0; --i) {
        m_produceQueue.push_back(make<Product>());
        m_produceQueue.back()->bytesRead(buffer);
    }
}
