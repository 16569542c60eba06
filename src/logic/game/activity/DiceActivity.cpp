/*
 * Reads the state of the dice board from the server's data and turns a step into a place on the
 * screen. The end goes to the promotion's row as its award time; the row's other time isn't
 * touched.
 */
#include "game/activity/DiceActivity.h"

#include "client/IoBuffer.h"
#include "client/ReadMoment.h"
#include "game/activity/EfficientPromotion.h"

#include <algorithm>

namespace {
ActivityRecord::Kind<DiceActivity> diceActivity;
}

void DiceActivity::bytesRead(client::IoBuffer* buffer)
{
    m_singleGemCost = buffer->readUnsignedShort();
    m_tenGemCost = buffer->readUnsignedShort();
    m_endTime = client::readMoment(*buffer);
    m_currentIndex = buffer->readByte();
    m_limitCnt = buffer->readShort();
    m_currentCnt = buffer->readShort();
    m_elements.resize(static_cast<std::size_t>(buffer->limitCount(buffer->readByte(), 2)));
    for (int& sid : m_elements)
        sid = buffer->readUnsignedShort();
}

void DiceActivity::tellTimes(EfficientPromotion& row) const { row.setAwardTime(m_endTime); }

engine::Point DiceActivity::getDiceActivityPointByStep(int step)
{
    if (diceActivityPointArray.empty())
        return {};
    // With 10 points, step 12 gives index 9. The cast makes a negative step huge, so it gives the
    // last index too.
    return diceActivityPointArray[std::min(static_cast<std::size_t>(step), diceActivityPointArray.size() - 1)];
}
