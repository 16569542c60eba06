/*
 * Keeps the end time, current point, state and rewards of the route as the server last sent them.
 * It also turns a point's number into the point and leads the player to its task through
 * leadToTask.
 */
#include "game/activity/MarivoPromotionsManager.h"

#include "client/ClientHelpers.h"
#include "client/IoBuffer.h"
#include "client/ReadMoment.h"
#include "game/activity/PointWays.h"
#include "sample/Factories.h"

using namespace engine;

namespace {
ActivityRecord::Kind<MarivoPromotionsManager> marivoPromotionsManager;
} // namespace

void MarivoPromotionsManager::bytesRead(client::IoBuffer* buffer)
{
    m_endTime = client::readMomentFromNow(*buffer);
    m_currentSid = buffer->readUnsignedShort();
    m_awardState = buffer->readUnsignedByte();
    m_awardList.clear();
    // The count is of numbers, not of rewards, and each reward takes two: a count of 4 gives two
    // rewards.
    for (int numbers = buffer->readUnsignedByte(); numbers > 0 && !buffer->hasFailed(); numbers -= 2) {
        // The sid is read in a statement of its own, since the order in which arguments are
        // evaluated isn't fixed. A sid of 0 stands for gems.
        int sid = buffer->readInt();
        m_awardList.emplace_back(sid ? AwardObj::Item : AwardObj::Gems, buffer->readInt(), sid);
    }
}

bool MarivoPromotionsManager::hasClaim() const { return m_awardState == Done && m_endTime > client::currentRectifiedTimeSeconds(); }

Ref<MarivoPoint> MarivoPromotionsManager::createMarivoPoint(int number)
{
    // Numbers start at 1 and indices at 0, so 1 takes the first entry, and 0 gives null.
    bool exists = number >= 1 && number <= static_cast<int>(MarivoPointArray.size());
    return exists ? MarivoPointFactory::instance()->create<MarivoPoint>(MarivoPointArray[static_cast<std::size_t>(number - 1)]) : nullptr;
}

void MarivoPromotionsManager::jumpTo(int number)
{
    if (Ref<MarivoPoint> point = createMarivoPoint(number))
        leadToTask(point->getJumpType());
}
