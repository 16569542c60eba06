/*
 * Decodes spy duels from the server, both the short entries of the report list and the full
 * report. A full report is a header, the attacker, the defender and then a run of events, each a
 * type byte followed by the fields that the records table lists for that type. The sides must be
 * read before the events, because the FIGHT_START event carries the fighters' uids and matches
 * them to the sides by team id. Later events name their actor and target by such uids.
 */
#include "game/spy/spyFightManager.h"

#include "client/IoBuffer.h"
#include "game/core/Global.h"
#include "sample/Factories.h"
#include "sample/spy/spyInfo.h"

#include <map>

using namespace engine;
using client::IoBuffer;

namespace {

// Takes the sid from the buffer in either case; a sid without a sample gives an empty name.
std::string readSpyName(IoBuffer& buffer)
{
    const auto* spy = spySystemFactory::instance()->getSample<spyInfo>(buffer.readUnsignedShort());
    return spy ? Global::translate(spy->getName()) : "";
}

using Event = spyFightEvent;

// The unused kinds are read and dropped, which keeps the reading position right for the field or
// event after them.
enum Field { Actor, Skill, Hurt, Target, Winner, UnusedByte, UnusedShort, UnusedInt };
// Fields that follow an event's type. Types that aren't listed have none.
const std::map<int, std::vector<Field>> records {
    { Event::FIGHT_OVER, { Winner } },
    { Event::ROUND_START, { UnusedByte } },
    { Event::SKII_SPRING, { Skill, Target, Hurt, UnusedShort } },
    { Event::SPREAD_START, { Skill, Actor } },
    { Event::STATE_ADD, { Skill, Target } },
    { Event::EXEMPT, { Target } },
    { Event::HURT, { Hurt, Target, UnusedShort } },
    { Event::DEAD, { Target } },
    { Event::STATE_REMOVE, { Skill, Target } },
    { Event::ERUPT, { Hurt, Target, UnusedShort } },
    { Event::STATE_TIMEOUT, { Skill, Target } },
    { Event::NEXT_FIGHTER, { Actor } },
    { Event::ATTACK_CONTINUE, { Skill } },
    { Event::FIGHTER_FRENZY, { Skill, Target } },
    { Event::OFFICER_SKILL, { Skill, Actor, UnusedByte } },
    { Event::NO_ATTACK_HURT, { Hurt, Target, UnusedShort } },
    { Event::ADD_HP, { Target, Hurt } },
    { Event::DELAY, { UnusedInt } },
};

// Reads one field into its place in the event. The order in the table is the order in the message:
// HURT takes the damage, then the target, then a short that is dropped, while ADD_HP has the
// target first.
void readField(Event& event, Field field, IoBuffer& buffer)
{
    switch (field) {
    case Actor:
        event.actorUid = buffer.readInt();
        break;
    case Skill:
        event.skillSid = buffer.readUnsignedShort();
        break;
    case Hurt:
        event.hurtValue = buffer.readInt();
        break;
    case Target:
        event.targetUid = buffer.readInt();
        break;
    case Winner:
        event.winnerTeamId = buffer.readUnsignedByte();
        break;
    case UnusedByte:
        buffer.readUnsignedByte();
        break;
    case UnusedShort:
        buffer.readUnsignedShort();
        break;
    case UnusedInt:
        buffer.readInt();
        break;
    }
}

} // namespace

Ref<spyFightReportInfo> spyFightReportInfo::bytesReadSpyFightReportInfo(IoBuffer* buffer)
{
    auto report = make<spyFightReportInfo>();
    report->id = buffer->readInt();
    report->kind = buffer->readUnsignedByte();
    report->name = buffer->readUtf();
    report->time = buffer->readInt();
    report->spyName = readSpyName(*buffer);
    return report;
}

// Attack and Defence have a title key; other kinds get an empty string.
const char* spyFightReportInfo::titleOf(int kind)
{
    return kind == Attack ? "spy_fight_report_type_tittle2" : kind == Defence ? "spy_fight_report_type_tittle1" : "";
}

void spyFightManager::bytesReadSpyBattleData(IoBuffer* buffer)
{
    m_kind = buffer->readUnsignedByte();
    m_id = buffer->readInt();
    m_time = buffer->readInt();
    // Each side is replaced as a whole, so its uid is 0 again until a FIGHT_START event sets it.
    m_attacker = readSide(*buffer);
    m_defender = readSide(*buffer);
    m_events.clear();
    while (buffer->length() > 0) { // a damaged report can lack its FIGHT_OVER
        // The event is stored before its type is checked, so FIGHT_OVER, which names the winning
        // team, is kept as the last one. Each event takes at least its type byte, so the loop
        // moves on even through types without fields.
        m_events.push_back(readEvent(*buffer));
        if (m_events.back()->type == Event::FIGHT_OVER)
            break;
    }
}

spyFightManager::Side spyFightManager::readSide(IoBuffer& buffer)
{
    Side side;
    side.name = buffer.readUtf();
    side.teamId = buffer.readUnsignedByte();
    side.spyName = readSpyName(buffer);
    side.spyId = buffer.readInt();
    return side;
}

Ref<spyFightEvent> spyFightManager::readEvent(IoBuffer& buffer)
{
    auto event = make<spyFightEvent>();
    event->type = buffer.readUnsignedByte();
    // The change must come before the lookup: the table has no entry for STATE_ADD_BY_OFFICER, so
    // its skill and target would stay unread and be taken for the next event.
    if (event->type == Event::STATE_ADD_BY_OFFICER) // spies have no officers, so both types mean the same
        event->type = Event::STATE_ADD;
    // The fighters go into the two sides, and the event itself keeps nothing but its type.
    if (event->type == Event::FIGHT_START)
        readFighters(buffer);
    else if (auto record = records.find(event->type); record != records.end())
        for (Field field : record->second)
            readField(*event, field, buffer);
    return event;
}

void spyFightManager::readFighters(IoBuffer& buffer)
{
    // 6 is the size of a fighter's record in bytes: an int and two single bytes.
    for (int i = buffer.limitCount(buffer.readUnsignedByte(), 6); i > 0; --i) {
        int uid = buffer.readInt();
        int team = buffer.readUnsignedByte();
        buffer.readUnsignedByte(); // the spy's place, which the game doesn't need
        // A team that is neither side's is passed over. If two fighters share a team, the later
        // one's uid stays.
        for (Side* side : { &m_attacker, &m_defender })
            if (side->teamId == team)
                side->uid = uid;
    }
}
