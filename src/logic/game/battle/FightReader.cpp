/*
 * Turns the server's record of a battle into a Dictionary about both sides and a list of events. A
 * whole record is read in the order flag, version, header, events, officers, where header and
 * events are there only if the flag is set. Other messages hold just some of these parts, for
 * which there are separate functions. Each one reads on from where the buffer stands, so the order
 * of calls has to follow the message.
 */
#include "game/battle/FightReader.h"

#include "common/FightKind.h"
#include "game/officer/OfficerSystem.h"
#include "sample/RecordReader.h"

#include <algorithm>

using namespace engine;
using client::IoBuffer;

namespace {

// From this version on, the whole record holds the equipment. For version 4 the appended content
// is read with equipment and the whole record without; for version 5 it is the other way round.
constexpr int versionWithEquipment = 5;

Ref<Integer> number(int value) { return make<Integer>(value); }

Ref<Array> readServices(IoBuffer* buffer)
{
    auto sids = make<Array>();
    // The 2 is the size in bytes of one sid, an unsigned short, against which limitCount can check
    // the announced number.
    for (int i = buffer->limitCount(buffer->readUnsignedByte(), 2); i > 0; --i)
        sids->add(number(buffer->readUnsignedShort()));
    return sids;
}

void readSide(IoBuffer* buffer, Dictionary& info, const std::string& side)
{
    info.set(side + "Name", buffer->readUtf());
    info.set(side + "Level", number(buffer->readUnsignedByte()));
    info.set(side + "Buff", readServices(buffer));
}

// Whether the replay shows an event. A torpedo strike shows only the fleets, the explosions and the end.
bool belongsToReplay(int fightType, int event)
{
    constexpr int shown[] = { 0, 1, FightEvent::FIGHT_START, FightEvent::FIGHT_OVER, 6, FightEvent::TORPEDO_BOOM };
    return !BattleKind::isTorpedo(fightType) || std::ranges::count(shown, event);
}

Ref<Array> readOfficers(IoBuffer* buffer, bool withEquipment)
{
    return arrayOf(OfficerSystem::getNewOfficerArrayIncludingPositionInfoWithData(buffer, withEquipment));
}

// The attacker's officers come first in the message. Their keys begin with "attacker" and
// "defender", unlike "attack" and "defence" in the header.
void readOfficersOfBoth(IoBuffer* buffer, Dictionary& info, bool withEquipment)
{
    info.set("attackerOfficerInfoArray", readOfficers(buffer, withEquipment));
    info.set("defenderOfficerInfoArray", readOfficers(buffer, withEquipment));
}

} // namespace

void FightReader::bytesReadHeader(IoBuffer* buffer, Dictionary& info)
{
    info.set("fightType", number(buffer->readUnsignedByte()));
    readSide(buffer, info, "attack");
    readSide(buffer, info, "defence");
}

FightReader::Events FightReader::bytesReadFightEventArray(IoBuffer* buffer)
{
    Events events;
    // No count is read: the list ends with the FIGHT_OVER event, which is included. If reading
    // fails before that, the whole list is dropped, since a battle without its end cannot be
    // replayed.
    do
        events.push_back(FightEvent::bytesReadFightEvent(buffer));
    while (events.back()->getType() != FightEvent::FIGHT_OVER && !buffer->hasFailed());
    return buffer->hasFailed() ? Events() : events;
}

void FightReader::bytesReadTotalCommonBattleData(IoBuffer* buffer, Dictionary& info, Events& events)
{
    bool hasReplay = buffer->readBoolean();
    int version = buffer->readInt();
    info.set("theVersion", number(version));
    if (hasReplay) {
        bytesReadHeader(buffer, info);
        int fightType = static_cast<int>(info.number("fightType"));
        // Events that the replay leaves out are still read, as the officers come behind them. The
        // first event is kept whatever its type if the caller's list was empty.
        for (const Ref<FightEvent>& event : bytesReadFightEventArray(buffer))
            if (events.empty() || belongsToReplay(fightType, event->getType()))
                events.push_back(event);
    }
    // Tells whether there are events, not what the flag said: a message that breaks off gives 0
    // for a list that was empty before.
    info.set("hasBattlePlayData", number(!events.empty()));
    readOfficersOfBoth(buffer, info, version >= versionWithEquipment);
}

Ref<Dictionary> FightReader::bytesReadPlayerInfoDict(IoBuffer* buffer)
{
    auto info = make<Dictionary>();
    // The caller needs this version later, for bytesReadPlayerInfoDictAppendedContent.
    info->set("theVersion", number(buffer->readInt()));
    bytesReadHeader(buffer, *info);
    return info;
}

void FightReader::bytesReadPlayerInfoDictAppendedContent(IoBuffer* buffer, Dictionary& info, int version)
{
    // Only older versions have the officers' equipment here; newer ones have it in the record of the whole battle.
    readOfficersOfBoth(buffer, info, version < versionWithEquipment);
}
