/*
 * Reads the state of the king of the server from the buffer: the king with his fleets and
 * officers, then what concerns the player himself. The fields have no names in the buffer, so the
 * order of the reads is the format and must not change.
 */
#include "sample/role/KingOfServerDataStruct.h"

#include "client/ClientHelpers.h"
#include "client/IoBuffer.h"
#include "engine/base/Log.h"

using namespace engine;

void KingOfServerDataStruct::bytesRead(client::IoBuffer* buffer)
{
    bytesReadKingInfo(buffer);
    bytesReadPlayerInfo(buffer);
}

void KingOfServerDataStruct::bytesReadKingInfo(client::IoBuffer* buffer)
{
    m_flushTime = client::timeIn(buffer->readInt(), client::currentRectifiedTimeSeconds());
    m_isHaveKing = buffer->readBoolean();
    // Without a king the buffer goes straight on to the player's part. Name, fleets and officers
    // keep their former values then, so look at m_isHaveKing before using them.
    if (!m_isHaveKing)
        return;
    m_kingName = buffer->readUtf();
    // A text that isn't kept, but must be read to reach the icon behind it.
    buffer->readUtf();
    m_headIcon = buffer->readUnsignedShort();
    m_headFrame = buffer->readUnsignedShort();
    m_tittleName = buffer->readUnsignedShort();
    m_fightPower = buffer->readInt();
    // The object can be read into again, so the old fleets go first.
    m_fleetArray.clear();
    for (int i = buffer->limitCount(buffer->readUnsignedByte(), 6); i > 0; --i) {
        auto fleet = make<Fleet>();
        fleet->bytesRead(buffer);
        // The text follows its fleet in the buffer, so the fleet must be read before this line.
        m_fleetArray.push_back({ fleet, buffer->readUtf() });
    }
    m_officerArray.clear();
    for (int i = buffer->limitCount(buffer->readUnsignedByte()); i > 0; --i) {
        // An empty place sends this flag alone. Of three places with the middle one empty, two
        // officers are stored, so the index is not the place; the location read below tells it.
        if (!buffer->readBoolean())
            continue;
        int sid = buffer->readUnsignedShort();
        int rank = buffer->readUnsignedByte();
        int level = buffer->readUnsignedByte();
        m_officerArray.push_back(OfficerInfo::myCreateOneOfficerInfoWithSid_Rank_Level(sid, rank, level));
        m_officerArray.back()->setTheLocation(buffer->readUnsignedByte());
        // The equipment ends each officer's entry; leaving it unread would shift all that follows.
        m_officerArray.back()->bytesReadEquip(buffer);
    }
}

// Runs after the king's part, with or without a king, since these fields are sent in both cases.
void KingOfServerDataStruct::bytesReadPlayerInfo(client::IoBuffer* buffer)
{
    m_nextChallengeTime = client::timeIn(buffer->readInt(), client::currentRectifiedTimeSeconds());
    m_isFreeSupport = buffer->readBoolean();
    m_awardState = buffer->readUnsignedByte();
    m_awardProcess = buffer->readUnsignedByte();
}
