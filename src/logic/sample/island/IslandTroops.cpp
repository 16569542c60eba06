// The ships of the island: at home, in the defence, damaged and under way.

#include "client/IoBuffer.h"
#include "common/ShipType.h"
#include "engine/base/Log.h"
#include "game/core/Global.h"
#include "game/core/Notice.h"
#include "game/core/Tell.h"
#include "kit/ClampToInt.h"
#include "sample/Factories.h"
#include "sample/island/AttackEvent.h"
#include "sample/island/DamageShip.h"
#include "sample/island/DamagedShips.h"
#include "sample/island/Fleet.h"
#include "sample/island/Island.h"
#include "sample/island/StayEvent.h"
#include "sample/island/Troop.h"
#include "sample/prop/Ship.h"
#include "sample/role/Player.h"

#include <algorithm>
#include <numeric>
#include <ranges>

using namespace engine;

namespace {

// Can be null for a sid that the factory doesn't know, so callers test the result before they use
// the ship.
const Ship* shipOf(const Troop& troop) { return PropFactory::instance()->getSample<Ship>(troop.getSid()); }

template <class List> int sumOf(const List& list, auto counts)
{
    // The 64-bit start value makes accumulate() add in 64 bits. With a plain 0, two entries of
    // 2,000,000,000 ships would overflow an int before clampToInt() saw the sum of 4,000,000,000.
    return clampToInt(std::accumulate(list.begin(), list.end(), std::int64_t(0),
        [&](std::int64_t sum, const auto& troop) { return counts(*troop) ? sum + troop->getNum() : sum; }));
}

// Replaces the list with the records that follow in the buffer. smallestRecord goes to
// limitCount() along with the announced count, and the loop runs as often as the result says.
template <class T> void readList(std::vector<Ref<T>>& list, client::IoBuffer* buffer, int count, int smallestRecord)
{
    list.clear();
    for (int i = buffer->limitCount(count, smallestRecord); i > 0; --i) {
        list.push_back(make<T>());
        list.back()->bytesRead(buffer);
    }
}

} // namespace

// The count is read as an argument, so its byte is consumed before readList() reaches the first
// record. One byte allows at most 255 entries.
void Island::bytesReadTroop(client::IoBuffer* buffer) { readList(m_troops, buffer, buffer->readUnsignedByte(), 6); }
void Island::bytesReadDefenceFleet(client::IoBuffer* buffer) { readList(m_defenceFleet, buffer, buffer->readUnsignedByte(), 5); }
void Island::bytesReadHurtTroop(client::IoBuffer* buffer) { DamagedShips::read(m_damageShipList, buffer); }
void Island::bytesReadNewShipHurtTroop(client::IoBuffer* buffer) { DamagedShips::read(m_damageNewShipLish, buffer); }

void Island::readActionFleet(client::IoBuffer* buffer)
{
    m_actionFleet.clear();
    // An unknown type fails the buffer and gives null. The loop must then end, because the length
    // of that record isn't known and the next one can't be found; fleets read before it stay in
    // the list.
    for (int i = buffer->limitCount(buffer->readUnsignedShort(), 9); i > 0 && !buffer->hasFailed(); --i)
        if (Ref<AttackEvent> event = PlayerEvent::bytesReadPlayerEvent(buffer))
            m_actionFleet.push_back(event);
}

// Without the filter the order is that of m_troops; with it, the last entry comes first, and ships
// that the factory doesn't know drop out. Both lists refer to the island's own Troop objects, so a
// change to one of them changes the island.
std::vector<Ref<Troop>> Island::getTroopsArray(bool withoutSpecialShips) const
{
    if (!withoutSpecialShips)
        return m_troops;
    std::vector<Ref<Troop>> usual;
    for (const Ref<Troop>& troop : m_troops | std::views::reverse) {
        const Ship* ship = shipOf(*troop);
        if (ship && ShipType::canBeGiven(ship->getType()))
            usual.push_back(troop);
    }
    return usual;
}

int Island::getShipsNumBySid(int sid) const
{
    // Searches from the back as addTroop() does, so both pick the same entry if a sid should occur
    // twice.
    auto found = std::find_if(m_troops.rbegin(), m_troops.rend(), [sid](const Ref<Troop>& troop) { return troop->getSid() == sid; });
    return found == m_troops.rend() ? 0 : (*found)->getNum();
}

int Island::getAllShipsNum() const
{
    // Leaves out troops whose sid has no Ship sample; getTotalTroopNum() counts those too.
    return sumOf(m_troops, [](const Troop& troop) { return shipOf(troop) != nullptr; });
}

int Island::getTotalTroopNum() const
{
    return sumOf(m_troops, [](const Troop&) { return true; });
}

int Island::getTroopLimit() const { return Global::valueAtIndex(m_iTroopLimitArray, m_level); }

int Island::getFleetNumBySid(int sid) const
{
    auto isOfKind = [sid](const Troop& troop) { return troop.getSid() == sid; };
    // Each sum fits an int, but the two together may not, hence the 64-bit addition and the second
    // clamp.
    return clampToInt(std::int64_t(sumOf(m_troops, isOfKind)) + sumOf(m_defenceFleet, isOfKind));
}

// Merges entries with the same sid: 5 ships at home and 3 in the defence give one entry of 8.
// Ships at home come first, from the last entry to the first, then the kinds found just in the
// defence.
std::vector<Ref<Troop>> Island::getAllFleet() const
{
    std::vector<Ref<Troop>> all;
    auto add = [&all](const Troop& troop) {
        auto found = std::ranges::find(all, troop.getSid(), [](const Ref<Troop>& other) { return other->getSid(); });
        // A new Troop is made instead of sharing the island's, since the sums are written into it
        // and would otherwise change the ships at home.
        if (found == all.end())
            all.push_back(make<Troop>(troop.getSid(), troop.getNum()));
        else
            (*found)->setNum(clampToInt(std::int64_t((*found)->getNum()) + troop.getNum()));
    };
    for (const Ref<Troop>& troop : m_troops | std::views::reverse)
        add(*troop);
    for (const Ref<Fleet>& fleet : m_defenceFleet)
        add(*fleet);
    return all;
}

// A negative count lowers the number. The entry stays in the list even when it reaches 0.
void Island::addTroop(int sid, int count)
{
    auto found = std::find_if(m_troops.rbegin(), m_troops.rend(), [sid](const Ref<Troop>& troop) { return troop->getSid() == sid; });
    if (found == m_troops.rend())
        m_troops.push_back(make<Troop>(sid, count));
    else
        (*found)->setNum(clampToInt(std::int64_t((*found)->getNum()) + count));
    fire(eventTroops, this);
}

void Island::hurtTroopCount(int now)
{
    // run() is called on each ship, and those that return 0 leave the list. The next test looks at
    // the remaining ships, so a mere change in number is also announced.
    bool changed = std::erase_if(m_damageShipList, [now](const Ref<DamageShip>& ship) { return ship->run(now) == 0; }) > 0;
    changed |= std::ranges::any_of(m_damageShipList, [now](const Ref<DamageShip>& ship) { return ship->getNum(now) != ship->getNum(); });
    if (changed)
        fire(eventDamagedShips, this);
}

void Island::playerEventRunning(int now)
{
    // Walks over a copy because run() can call deletePlayerEvent(), which erases from
    // m_actionFleet and would invalidate the loop's iterators. The copy also keeps an event alive
    // until its run() has returned.
    for (const Ref<AttackEvent>& event : std::vector(m_actionFleet))
        event->run(now, this);
}

void Island::addPlayerEvent(const Ref<AttackEvent>& event)
{
    auto known = std::ranges::find(m_actionFleet, event->getId(), [](const Ref<AttackEvent>& one) { return one->getId(); });
    if (known != m_actionFleet.end() && (*known)->getType() == PlayerEvent::Return && event->getType() == PlayerEvent::Return) {
        *known = event; // only a name in the event is new: the fleet was on its way home already
        return fire(PlayerEvent::eventAdded, this);
    }
    // Keeps ids unique in the list. When a fleet under way turns back, listeners get eventRemoved
    // with the old event and then eventAdded with the new one. For a new id this does nothing.
    deletePlayerEvent(event->getId());
    m_actionFleet.push_back(event);
    if (event->getType() == PlayerEvent::Stay) {
        Global::fleetStaysNotice(Global::player.get());
        fire(StayEvent::eventAddedStay, this);
    }
    Global::globalListenerList->changeO(this, PlayerEvent::eventAdded, event.get());
}

void Island::deletePlayerEvent(int id)
{
    auto found = std::ranges::find(m_actionFleet, id, [](const Ref<AttackEvent>& event) { return event->getId(); });
    if (found == m_actionFleet.end())
        return;
    // Holds the event past the erase, as its type and the event itself are still needed below.
    Ref<AttackEvent> event = *found;
    if (event->getType() == PlayerEvent::Stay)
        Global::canceFleetStaysNotice(Global::player.get()); // the device mustn't announce full holds of a fleet that has left
    m_actionFleet.erase(found);
    // Comes after the erase, so that this fleet is no longer in the list when the notices are set
    // again.
    if (event->getType() == PlayerEvent::Stay)
        Global::fleetStaysNotice(Global::player.get());
    Global::globalListenerList->changeO(this, PlayerEvent::eventRemoved, event.get());
}

int Island::getCurrentActionFleetNum(Player* player) const
{
    // The list can also hold fleets of others, and isOf() sorts them out. The player is
    // dereferenced for each event, so he must not be null.
    return static_cast<int>(std::ranges::count_if(m_actionFleet, [player](const auto& event) { return event->isOf(*player); }));
}
