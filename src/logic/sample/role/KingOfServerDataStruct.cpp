/*
 * Reads the reigning king with his fleets and officers, then the player's own standing, and works
 * out from both whether a challenge is possible now. The two parts can also be read separately,
 * and neither touches the other's fields.
 */
#include "sample/role/KingOfServerDataStruct.h"

#include "client/ClientHelpers.h"
#include "client/IoBuffer.h"
#include "client/ReadMoment.h"

using namespace engine;

void KingOfServerDataStruct::bytesRead(client::IoBuffer* buffer)
{
    bytesReadKingInfo(buffer);
    bytesReadPlayerInfo(buffer);
}

void KingOfServerDataStruct::bytesReadKingInfo(client::IoBuffer* buffer)
{
    m_flushTime = client::readMomentFromNow(*buffer);
    m_isHaveKing = buffer->readBoolean();
    // Emptied before the check below, since the message ends its king part early when nobody
    // reigns and the last king's data would stay.
    m_kingName.clear();
    m_tittleName = m_headIcon = m_headFrame = m_fightPower = 0;
    m_fleetArray.clear();
    m_officerArray.clear();
    if (!m_isHaveKing)
        return;
    m_kingName = buffer->readUtf();
    // A text that isn't kept, but must be read so that the next fields start at the right byte.
    buffer->readUtf();
    m_headIcon = buffer->readUnsignedShort();
    m_headFrame = buffer->readUnsignedShort();
    m_tittleName = buffer->readUnsignedShort();
    m_fightPower = buffer->readInt();
    for (int i = buffer->limitCount(buffer->readUnsignedByte(), 6); i > 0; --i) {
        auto fleet = make<Fleet>();
        fleet->bytesRead(buffer);
        m_fleetArray.push_back({ fleet, buffer->readUtf() });
    }
    for (int i = buffer->limitCount(buffer->readUnsignedByte()); i > 0; --i) {
        // False marks an entry without an officer; no more bytes follow for it.
        if (!buffer->readBoolean())
            continue;
        int sid = buffer->readUnsignedShort();
        int rank = buffer->readUnsignedByte();
        int level = buffer->readUnsignedByte();
        m_officerArray.push_back(OfficerInfo::myCreateOneOfficerInfoWithSid_Rank_Level(sid, rank, level));
        m_officerArray.back()->setTheLocation(buffer->readUnsignedByte());
        m_officerArray.back()->bytesReadEquip(buffer);
    }
}

void KingOfServerDataStruct::bytesReadPlayerInfo(client::IoBuffer* buffer)
{
    m_nextChallengeTime = client::readMomentFromNow(*buffer);
    m_isFreeSupport = buffer->readBoolean();
    m_awardState = buffer->readUnsignedByte();
    m_awardProcess = buffer->readUnsignedByte();
}

// The waiting time may end exactly now, but the contest must end later than now.
bool KingOfServerDataStruct::canBeChallenged() const
{
    int now = client::currentRectifiedTimeSeconds();
    return m_isHaveKing && m_nextChallengeTime <= now && m_flushTime > now;
}
