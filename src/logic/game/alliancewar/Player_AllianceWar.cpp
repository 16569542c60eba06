#include "game/alliancewar/Player_AllianceWar.h"

#include "client/IoBuffer.h"

using namespace engine;

void Player_AllianceWar::bytesRead(client::IoBuffer* buffer)
{
    m_name = buffer->readUtf();
    m_power = buffer->readInt();
    m_level = buffer->readInt();
    m_headSid = buffer->readInt();
    m_headFrameSid = buffer->readInt();
    m_isDead = buffer->readBoolean();
}

void Player_AllianceWar::bytesReadFleetAndOfficer(client::IoBuffer* buffer)
{
    m_fleets.clear();
    m_officers.clear();
    for (int i = buffer->limitCount(buffer->readUnsignedByte(), 5); i > 0; --i) {
        auto fleet = make<Fleet>();
        fleet->bytesRead(buffer);
        m_fleets[fleet->getIndex()] = fleet;
    }
    int places = buffer->limitCount(buffer->readUnsignedByte());
    for (int place = 0; place < places; ++place) {
        if (!buffer->readBoolean())
            continue;
        buffer->readInt();
        int sid = buffer->readUnsignedShort();
        int rank = buffer->readUnsignedByte();
        int level = buffer->readUnsignedByte();
        buffer->readInt();
        Ref<OfficerInfo> officer = OfficerInfo::myCreateOneOfficerInfoWithSid_Rank_Level(sid, rank, level);
        officer->bytesReadEquip(buffer);
        officer->setTheLocation(place);
        m_officers.push_back(officer);
    }
}
