/*
 * Reads the chart lottery's state and picks places from the static table of sids, which must be
 * filled before bytesRead if a current sid of 0 is to become the first place.
 */
#include "game/activity/LevelQuestActivity.h"

#include "client/IoBuffer.h"
#include "client/ReadMoment.h"
#include "game/activity/EfficientPromotion.h"
#include "sample/Factories.h"

namespace {
ActivityRecord::Kind<LevelQuestActivity> levelQuestActivity;
}

void LevelQuestActivity::bytesRead(client::IoBuffer* buffer)
{
    m_price = buffer->readShort();
    m_endTime = client::readMoment(*buffer);
    m_drawsUsed = buffer->readShort();
    m_mostDraws = buffer->readShort();
    m_currentSid = buffer->readShort();
    if (m_currentSid == 0 && !theLevelQuestsSidArray.empty())
        m_currentSid = theLevelQuestsSidArray.front();
}

void LevelQuestActivity::tellTimes(EfficientPromotion& row) const { row.setAwardTime(m_endTime); }

LevelQuestInfo* LevelQuestActivity::getOneLevelQuestInfoWithSid(int sid)
{
    return ActivityFactory::instance()->getSample<LevelQuestInfo>(sid);
}

LevelQuestInfo* LevelQuestActivity::getOneLevelQuestInfoAsNewTarget() const
{
    std::vector<int> others = theLevelQuestsSidArray;
    std::erase(others, m_currentSid);
    // With sids 1, 2 and 3 and 2 current, 1 and 3 remain; a random 7 gives index 7 % 2 = 1, so sid
    // 3. The empty test also prevents a division by zero.
    return others.empty() ? nullptr : getOneLevelQuestInfoWithSid(others[static_cast<std::size_t>(lrand48()) % others.size()]);
}
