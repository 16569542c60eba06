/*
 * Holds how far the player is on a route and leads him to where a point's task is done. bytesRead
 * replaces the whole state with what the server sends. createMarivoPoint turns a number into a
 * point of the static data, and jumpTo asks it for the jump type, which picks either an event or a
 * screen.
 */
#include "game/activity/MarivoPromotionsManager.h"

#include "client/ClientHelpers.h"
#include "client/IoBuffer.h"
#include "engine/base/Log.h"
#include "game/core/Global.h"
#include "game/core/Openable.h"
#include "game/main/MainRequests.h"
#include "parser/Factories.h"

using namespace engine;

namespace {

ActivityRecord::Kind<MarivoPromotionsManager> _MarivoPromotionsManager;

constexpr int toShipyard = 8;
constexpr int toTheMap = 9;

constexpr int first = -1;
constexpr struct {
    int type;
    const char* screen;
    int page;
} screens[] = { { 5, "StoryScene", first }, { 10, "PlayerInfoScene", 1 }, { 15, "ActivityScene", first },
    { 29, "OfficerSearchScene", first }, { 30, "RechargeBorder", first }, { 31, "TaskScene", 2 } };

} // namespace

void MarivoPromotionsManager::bytesRead(client::IoBuffer* buffer)
{
    m_endTime = client::timeIn(buffer->readInt(), client::currentRectifiedTimeSeconds());
    m_currentSid = buffer->readUnsignedShort();
    m_awardState = buffer->readUnsignedByte();
    m_awardList.clear();
    // Counts single numbers, two to an award: 6 gives three awards. A buffer that has failed ends
    // the loop early.
    for (int numbers = buffer->readUnsignedByte(); numbers > 0 && !buffer->hasFailed(); numbers -= 2) {
        // Read in a statement of its own, because C++ doesn't fix the order in which a call's
        // arguments are evaluated. A sid of 0 makes the award gems.
        int sid = buffer->readInt();
        m_awardList.emplace_back(sid ? AwardObj::Item : AwardObj::Gems, buffer->readInt(), sid);
    }
}

Ref<MarivoPoint> MarivoPromotionsManager::createMarivoPoint(int number)
{
    // Checked before 1 is taken off: with ten points, 1 gives index 0 and 10 gives index 9, while
    // 0 and 11 give null.
    bool exists = number >= 1 && number <= static_cast<int>(MarivoPointArray.size());
    return exists ? MarivoPointFactory::instance()->create<MarivoPoint>(MarivoPointArray[static_cast<std::size_t>(number - 1)]) : nullptr;
}

void MarivoPromotionsManager::jumpTo(int number)
{
    Ref<MarivoPoint> point = createMarivoPoint(number);
    if (!point)
        return;
    if (point->getJumpType() == toShipyard || point->getJumpType() == toTheMap)
        return Global::globalListenerList->change(
            nullptr, point->getJumpType() == toShipyard ? MainRequests::eventShipyard : eventToTheMap);
    // A type that isn't in the table opens nothing. Type 10 opens its screen with page 1, type 5
    // passes null.
    for (auto [type, screen, page] : screens)
        if (type == point->getJumpType())
            openScreen(screen, page == first ? nullptr : make<Integer>(page).get());
}
