/*
 * Keeps the player's state on the ladder and reads it from the server's messages. The login and a
 * full reply run through byteRead, which calls the partial readers in the order of the message; a
 * partial reader can also be used alone for a smaller message. Reading a list replaces the old
 * one, so plain pointers to its elements don't outlast the next reading.
 */
#include "game/crossserver/CrossServerChallenge.h"

#include "classLoad/ClassLoader.h"
#include "client/IoBuffer.h"
#include "client/ReadMoment.h"
#include "kit/FindIn.h"
#include "sample/RecordReader.h"

#include <algorithm>

using namespace engine;
using client::IoBuffer;

namespace {

Delegating<CrossServerChallenge> crossServerChallenge("CrossServerChallenge");

template <class T> void readList(std::vector<Ref<T>>& list, IoBuffer& buffer, int size, void (T::*read)(IoBuffer&))
{
    list.clear();
    for (int i = buffer.limitCount(buffer.readUnsignedByte(), size); i > 0; --i)
        (list.emplace_back(make<T>()).get()->*read)(buffer);
}

} // namespace

void CrossServerChallenge::bytesRead(IoBuffer& buffer)
{
    m_isEnabled = buffer.readBoolean();
    // The second flag is in the message only if the first is true. It tells whether the state
    // follows; if not, the old values stay.
    if (m_isEnabled && buffer.readBoolean())
        byteRead(buffer);
}

void CrossServerChallenge::byteRead(IoBuffer& buffer)
{
    byteReadInfo(buffer);
    byteReadChallengerAIArray(buffer);
    byteReadFleetDic(buffer);
    byteReadIntegrateProp(buffer);
}

void CrossServerChallenge::byteReadInfo(IoBuffer& buffer)
{
    m_points = buffer.readInt();
    m_tokens = buffer.readInt();
    m_rank = buffer.readInt();
    m_mostFights = buffer.readUnsignedShort();
    m_fights = buffer.readUnsignedShort();
    m_refreshes = buffer.readUnsignedShort();
    m_isOpen = buffer.readBoolean();
}

void CrossServerChallenge::byteReadChallengerAIArray(IoBuffer& buffer)
{
    readList(m_opponents, buffer, CrossServerIntegrateChallenger::smallest, &CrossServerIntegrateChallenger::byteRead);
    // Numbers the opponents from 1 in the order in which the server lists them.
    for (int degree = 0; const Ref<CrossServerIntegrateChallenger>& opponent : m_opponents)
        opponent->degree = ++degree;
}

void CrossServerChallenge::byteReadFleetDic(IoBuffer& buffer) { m_fleets = readRecords<Fleet>(buffer, buffer.readUnsignedByte()); }

void CrossServerChallenge::byteReadIntegrateProp(IoBuffer& buffer)
{
    readList(m_goods, buffer, IntegrateProp::size, &IntegrateProp::byteRead);
    m_shopEndsAt = client::readMomentFromNow(buffer);
}

void CrossServerChallenge::follow(const CrossServerIntegrateChallenger& own)
{
    m_rank = own.rank;
    m_points = own.points;
}

// With 5 free refreshes, 3 used ones leave 2, and 7 used ones leave 0 instead of -2.
int CrossServerChallenge::getFreeFlushChallengerListCount() const { return std::max(0, freeFlushChallengerListCount - m_refreshes); }

int CrossServerChallenge::getAddChallengeCountGemCost() const
{
    // The number of fights bought so far is the index of the next price. With 9 free fights, a
    // limit of 9 gives the first price and a limit of 11 the third; beyond the end of the list,
    // the last price stays.
    int next = m_mostFights - freeChallengeCount;
    if (next < 0 || addChallengeCountGemCostArray.empty())
        return 0;
    return addChallengeCountGemCostArray[std::min(static_cast<std::size_t>(next), addChallengeCountGemCostArray.size() - 1)];
}

IntegrateProp* CrossServerChallenge::getIntegrateProp(int propSid) const { return findIn(m_goods, propSid, &IntegrateProp::propSid); }
