/*
 * Reads a single step of a battle from a message and makes independent copies of such steps. The
 * first byte is the type, and it alone decides which fields follow; the others keep their
 * defaults. Since neither a length nor a separator is read, each case must take exactly the fields
 * that were written, or the following events would be misread. Events that bring ships into the
 * battle also fill a list of Fighter objects.
 */
#include "game/battle/FightEvent.h"

using namespace engine;
using client::IoBuffer;

// Written by hand because the default copy would share the Fighter objects. A new field must
// therefore be added to this list as well, or copies would silently hold its default value.
FightEvent::FightEvent(const FightEvent& other)
    : Copying(other)
    , BytesReader(other)
    , m_type(other.m_type)
    , m_currentRound(other.m_currentRound)
    , m_actorUid(other.m_actorUid)
    , m_skillSid(other.m_skillSid)
    , m_hurtValue(other.m_hurtValue)
    , m_num(other.m_num)
    , m_targetUid(other.m_targetUid)
    , m_winnerTeamId(other.m_winnerTeamId)
    , m_officerStyle(other.m_officerStyle)
    , m_dialogText(other.m_dialogText)
    , m_dialogShowId(other.m_dialogShowId)
    , m_headStyle(other.m_headStyle)
    , m_blockTime(other.m_blockTime)
    , m_attackEmptyLocation(other.m_attackEmptyLocation)
{
    // Each stack is made anew, so changing a copy's ships leaves the original event as it was. The
    // list must not hold null, since every entry is dereferenced.
    for (const Ref<Fighter>& fighter : other.m_fighterArray)
        m_fighterArray.push_back(make<Fighter>(*fighter));
}

Ref<FightEvent> FightEvent::bytesReadFightEvent(IoBuffer* buffer)
{
    auto event = make<FightEvent>();
    event->bytesRead(buffer);
    return event;
}

void FightEvent::readFighters(IoBuffer* buffer)
{
    // The count is one byte, so at most 255 stacks. The check for failure ends the loop early when
    // the message is cut off, though the stack during which reading failed is already in the list.
    for (int i = buffer->readUnsignedByte(); i > 0 && !buffer->hasFailed(); --i)
        m_fighterArray.push_back(Fighter::bytesReadFighter(buffer));
}

void FightEvent::bytesRead(IoBuffer* buffer)
{
    m_type = buffer->readUnsignedByte();
    switch (m_type) {
    case FIGHT_START:
        readFighters(buffer);
        break;
    case FIGHT_OVER:
        m_winnerTeamId = buffer->readUnsignedByte();
        break;
    case ROUND_START:
        m_currentRound = buffer->readUnsignedByte();
        break;
    case SKII_SPRING:
    case TORPEDO_BOOM: // like SKII_SPRING, has the target before the damage; other events have it behind
        m_skillSid = buffer->readUnsignedShort();
        m_targetUid = buffer->readInt();
        m_hurtValue = buffer->readInt();
        m_num = buffer->readUnsignedShort();
        break;
    case HURT:
    case ERUPT:
    case NO_ATTACK_HURT:
        // Damage and target are both read with readInt, so exchanging the two lines would raise no
        // error but put the target's uid into the damage.
        m_hurtValue = buffer->readInt();
        m_targetUid = buffer->readInt();
        m_num = buffer->readUnsignedShort();
        break;
    case SPREAD_START:
    case ATTACK_CONTINUE:
        m_skillSid = buffer->readUnsignedShort();
        break;
    case STATE_ADD:
    case STATE_ADD_BY_OFFICER:
    case STATE_ACTIVE_REMOVE:
    case STATE_TIMEOUT_REMOVE:
    case FIGHTER_FRENZY:
        m_skillSid = buffer->readUnsignedShort();
        m_targetUid = buffer->readInt();
        break;
    case EXEMPT:
    case DEAD:
        m_targetUid = buffer->readInt();
        break;
    case NEXT_FIGHTER:
        m_actorUid = buffer->readInt();
        break;
    case CHANGE_FIGHTER:
        // Shares the field with FIGHT_OVER, so a reader must look at the type before taking this
        // team for the winner of the battle.
        m_winnerTeamId = buffer->readUnsignedByte();
        readFighters(buffer);
        break;
    case OFFICER_SKILL:
        m_skillSid = buffer->readUnsignedShort();
        m_actorUid = buffer->readInt();
        m_officerStyle = buffer->readUnsignedByte();
        break;
    case ATTACK_EMPTY_SEA_AREA:
        // An unsigned byte cannot give -1, so the default of -1 remains distinct from each
        // location that a message can name.
        m_attackEmptyLocation = buffer->readUnsignedByte();
        break;
    case DELAY_EVENT:
        m_blockTime = buffer->readInt();
        break;
    default:
        break;
    }
}
