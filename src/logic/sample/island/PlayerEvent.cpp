/*
 * Reads fleets' trips and stays from the server's messages and moves them on as time passes. The
 * type byte picks the class, whose bytesRead() takes the rest of the record in the message's order
 * and turns its seconds into a fixed point in time. Island::playerEventRunning() then calls run():
 * a trip counts down to its end, a stay counts up from its start. A trip that ends, or a stay that
 * reaches its percentage for automatic return, fires eventPushWanted and removes itself from the
 * island.
 */
#include "common/FleetRules.h"
#include "common/IslandKind.h"
#include "game/core/GameDataPushHandle.h"
#include "game/core/Tell.h"
#include "sample/island/AttackEvent.h"
#include "sample/island/Fleet.h"
#include "sample/island/StayEvent.h"

#include "client/ClientHelpers.h"
#include "client/IoBuffer.h"
#include "game/core/Global.h"
#include "game/guide/GuideManager.h"
#include "kit/timeKit.h"
#include "sample/Factories.h"
#include "sample/island/Island.h"
#include "sample/island/PreviewIsland.h"
#include "sample/role/Player.h"

using namespace engine;

Ref<AttackEvent> PlayerEvent::bytesReadPlayerEvent(client::IoBuffer* buffer)
{
    int type = buffer->readUnsignedByte();
    Ref<AttackEvent> event;
    if (type == Stay)
        event = make<StayEvent>();
    else if (type == Travel || type == Return)
        event = make<AttackEvent>();
    else {
        // The failure also stops Island::readActionFleet(), which can't skip a record of unknown
        // length.
        buffer->fail("a fleet does what this game doesn't know");
        return nullptr;
    }
    // The type byte is already consumed, and bytesRead() doesn't set the type.
    event->setType(type);
    event->bytesRead(buffer);
    return event;
}

void PlayerEvent::bytesRead(client::IoBuffer* buffer)
{
    m_id = buffer->readInt();
    m_eventTime = buffer->readInt();
}

void AttackEvent::readFleets(client::IoBuffer* buffer)
{
    m_fleets.clear();
    for (int i = buffer->limitCount(buffer->readUnsignedByte(), 5); i > 0; --i) {
        m_fleets.push_back(make<Fleet>());
        m_fleets.back()->bytesRead(buffer);
    }
}

void AttackEvent::setTargetByIsland()
{
    // Where the factory has no such island, the name from the message stays.
    if (auto* island = IslandFactory::instance()->getSample<PreviewIsland>(getIslandSid()))
        m_targetName = Global::translate(island->getName());
}

void AttackEvent::bytesRead(client::IoBuffer* buffer)
{
    PlayerEvent::bytesRead(buffer);
    m_totalTime = buffer->readInt();
    m_targetIndex = buffer->readInt();
    m_sourceIndex = buffer->readInt();
    setIslandSid(buffer->readUnsignedShort());
    m_missionKind = buffer->readByte();
    m_ownerName = buffer->readUtf();
    m_targetName = buffer->readUtf();
    // Must follow both the sid, which it looks up, and the name from the message, which it
    // replaces for an island of the map.
    setTargetByIsland();
    readFleets(buffer);
    // The end is fixed once, and run() works out the seconds left from it, so late or missed ticks
    // add no error.
    m_endTime = client::timeIn(getEventTime());
}

int AttackEvent::schedule(int) const
{
    // Also keeps a total of 0 out of the division below. With 30 of 120 seconds left, the result
    // is 100 - 25 = 75.
    if (getEventTime() == 0 || m_totalTime == 0)
        return 100;
    return static_cast<int>(100 - static_cast<std::int64_t>(getEventTime()) * 100 / m_totalTime);
}

void AttackEvent::run(int now, Island* island)
{
    if (m_endTime > now)
        return setEventTime(m_endTime - now);
    // The event is over as soon as now reaches m_endTime. The caller must hold a reference, since
    // the next call takes the event off the island's list.
    fire(GameDataPushHandle::eventPushWanted, this);
    island->deletePlayerEvent(getId());
}

bool AttackEvent::isCoverEvent() const { return m_missionKind == FleetRules::coverMission && getIslandSid() <= 0; }

void StayEvent::BuffBytesRead(client::IoBuffer* buffer, std::vector<int>& sids)
{
    sids.clear();
    for (int i = buffer->limitCount(buffer->readUnsignedByte(), 2); i > 0; --i)
        sids.push_back(buffer->readUnsignedShort());
}

void StayEvent::bytesRead(client::IoBuffer* buffer)
{
    // Skips AttackEvent::bytesRead() on purpose: a stay has another layout, without total time,
    // source index or mission kind.
    PlayerEvent::bytesRead(buffer);
    m_baseAmount = buffer->readInt();
    setTargetIndex(buffer->readInt());
    setIslandSid(buffer->readUnsignedShort());
    // The two names are in the message just for sid 0. Reading them for another sid would shift
    // every field after them.
    if (getIslandSid() == 0) {
        setOwnerName(buffer->readUtf());
        setTargetName(buffer->readUtf());
    } else if (auto* island = IslandFactory::instance()->getSample<PreviewIsland>(getIslandSid())) {
        setTargetByIsland();
        m_resIncr = island->getProduct();
    }
    m_carrayLimit = buffer->readInt();
    m_endTime2 = buffer->readInt();
    m_startTime2 = buffer->readInt();
    std::vector<int> buffs; // sids of bonuses; the game has no use for them
    // The list must be read even so, to bring the buffer to the fleets behind it.
    BuffBytesRead(buffer, buffs);
    readFleets(buffer);
    m_speedBonus = buffer->readUnsignedShort();
    m_speedBonus += buffer->readUnsignedShort();
    m_autoReturn = buffer->readBoolean();
    // The percentage follows in the message only when the flag is set.
    if (m_autoReturn)
        m_autoReturnPercent = buffer->readUnsignedByte();
    // The bonus counts in hundredths of a percent: 2500 gives a factor of 1.25, so a rate of 40 a
    // minute becomes 50.
    m_resIncr *= (m_speedBonus + 10000) / 10000.0;
    // The message tells how long the fleet has stayed, so the negative time leads back to the
    // start: 600 means that it began ten minutes ago.
    m_startTime = client::timeIn(-std::int64_t(getEventTime()));
}

bool AttackEvent::isOf(const Player& player) const { return m_sourceIndex == player.getIsLandIndex(); }

// A stay has no source index from the message, so names decide. A fleet that covers the player's
// own port has him as its target and belongs to somebody else; any other stay counts as his.
bool StayEvent::isOf(const Player& player) const { return !isCoverEvent() || getTargetName() != player.getName(); }

bool StayEvent::isAtGems() const
{
    const auto* island = IslandFactory::instance()->getSample<PreviewIsland>(getIslandSid());
    return island && island->getType() == IslandKind::gems;
}

int StayEvent::schedule(int) const
{
    if (isAtGems()) { // the time stayed, in percent of the whole stay, or of a day if its end is unknown
        const std::int64_t stayed = std::max(getEventTime(), 0);
        const std::int64_t left = m_endTime2 > 0 ? m_endTime2 - client::currentRectifiedTimeSeconds() : secondsADay - stayed;
        // With an unknown end and 21,600 seconds stayed, 64,800 of the day are left, which gives
        // 25. A stay past its end gives 100.
        return left > 0 ? static_cast<int>(stayed * 100 / (stayed + left)) : 100;
    }
    double minutes = static_cast<float>(getEventTime()) / secondsAMinute;
    auto gathered = static_cast<std::int64_t>(minutes * m_resIncr) + m_baseAmount;
    // Ten minutes at 50 a minute on top of a base of 100 make 600, which is 50 percent of a limit
    // of 1200. A limit of 0 or less gives 100 before any division.
    return m_carrayLimit <= 0 || gathered >= m_carrayLimit ? 100 : static_cast<int>(gathered * 100 / m_carrayLimit);
}

void StayEvent::run(int now, Island* island)
{
    setEventTime(now - m_startTime);
    bool isFull = getEventTime() * m_resIncr / secondsAMinute >= m_carrayLimit;
    // The flag makes the notice fire once. While checkGuide() holds, the flag stays set, so the
    // notice is put off and not lost.
    if (!GuideManager::checkGuide() && isFull && m_fullNoticePending) {
        m_fullNoticePending = false;
        fire(eventFull);
    }
    // For a stay that isn't at gems, schedule() uses the event time set at the top of run(), so
    // that step has to come first.
    if (m_autoReturn && schedule(now) >= m_autoReturnPercent) {
        fire(GameDataPushHandle::eventPushWanted, this);
        island->deletePlayerEvent(getId());
    }
}

bool StayEvent::isCoverEvent() const
{
    const std::string& name = Global::player->getName();
    return getIslandSid() == 0 && (name == getTargetName() || name == getOwnerName());
}
