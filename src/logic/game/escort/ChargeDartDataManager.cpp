/*
 * Keeps the state of the player's convoy, the lists of convoys and goods, and the reports of
 * plunders, as the server sends them. Each list is replaced as a whole when it is read. The stored
 * state can lag behind the clock, so arrival is worked out when somebody asks for it.
 */
#include "game/escort/ChargeDartDataManager.h"

#include "classLoad/ClassLoader.h"
#include "client/ClientHelpers.h"
#include "client/IoBuffer.h"
#include "client/ReadMoment.h"
#include "kit/FindIn.h"

#include <algorithm>

using namespace engine;
using client::IoBuffer;

namespace {

Delegating<ChargeDartDataManager> chargeDartDataManager("ChargeDartDataManager");

// Empties the list first, so a count of 0 leaves it empty. The count is limited with the help of
// the smallest record's size, and the loop ends as soon as the buffer fails.
template <class T> void readList(std::vector<Ref<T>>& list, IoBuffer& buffer, int smallest, Ref<T> (*read)(IoBuffer&))
{
    list.clear();
    for (int i = buffer.limitCount(buffer.readUnsignedByte(), smallest); i > 0 && !buffer.hasFailed(); --i)
        list.push_back(read(buffer));
}

} // namespace

void ChargeDartDataManager::bytesRead(IoBuffer& buffer)
{
    // After a false nothing more is read, and the fields keep their values.
    if (!buffer.readBoolean())
        return;
    bytesReadInfo(buffer);
    bytesReadChargeDartManList(buffer);
}

void ChargeDartDataManager::takeOver(const PlayerPart& before)
{
    const auto& old = static_cast<const ChargeDartDataManager&>(before);
    // bytesRead doesn't fill the goods and reports, so they are carried over from the part before,
    // together with the flag that belongs to the reports.
    m_goods = old.m_goods;
    m_reports = old.m_reports;
    m_hasAskedForReports = old.m_hasAskedForReports;
}

void ChargeDartDataManager::bytesReadInfo(IoBuffer& buffer)
{
    m_plunders = buffer.readUnsignedByte();
    m_escorts = buffer.readUnsignedByte();
    m_state = static_cast<State>(buffer.readUnsignedByte());
    m_flushes = buffer.readUnsignedShort();
    m_goodsType = buffer.readUnsignedByte();
    // Turned into a moment on reading, so that getCurrentState can compare it with the clock.
    m_endTime = client::readMomentFromNow(buffer);
    buffer.readBoolean(); // skips a value that the game doesn't need
}

void ChargeDartDataManager::bytesReadChargeDartManList(IoBuffer& buffer) { readList(m_convoys, buffer, 7, ChargeDartMan::bytesRead); }

void ChargeDartDataManager::bytesReadChargeDartGoodsList(IoBuffer& buffer) { readList(m_goods, buffer, 2, ChargeDartGoods::bytesRead); }

void ChargeDartDataManager::bytesReadFightReportList(IoBuffer& buffer)
{
    // Set even if the list turns out empty, which tells "no reports" from "not yet received".
    m_hasAskedForReports = true;
    readList<Email>(m_reports, buffer, Email::smallestHead, [](IoBuffer& from) { return Email::bytesReadEmail(&from, false); });
}

ChargeDartDataManager::State ChargeDartDataManager::getCurrentState() const
{
    // With an end time of 1000, a convoy under way has Arrived from second 1000 on, while at 999
    // it is still UnderWay. m_state itself doesn't change.
    return m_state == UnderWay && m_endTime <= client::currentRectifiedTimeSeconds() ? Arrived : m_state;
}

void ChargeDartDataManager::changeGoodsType(int type)
{
    m_goodsType = type;
    // Counts the draw here as well, since isFreeFlushGoodsType depends on this number.
    ++m_flushes;
}

int ChargeDartDataManager::getHighPrice(int type)
{
    // Types count from 1, so type 1 reads index 0. Type 0 gives -1, which becomes a huge unsigned
    // index, and the check below turns it into a price of 0.
    auto index = static_cast<std::size_t>(type - 1);
    return index < highTypeGemCostArray.size() ? highTypeGemCostArray[index] : 0;
}

Ref<Email> ChargeDartDataManager::getFightReportByEmailID(int id) const { return Ref<Email>(findIn(m_reports, id, &Email::getId)); }
