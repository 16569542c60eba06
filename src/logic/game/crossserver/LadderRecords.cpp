#include "game/crossserver/LadderRecords.h"

#include "client/IoBuffer.h"

using namespace engine;

void CrossServerIntegrateChallenger::byteRead(client::IoBuffer& buffer)
{
    id = buffer.readInt();
    name = buffer.readUtf();
    server = buffer.readUtf();
    points = buffer.readInt();
    power = buffer.readInt();
    level = buffer.readUnsignedByte();
    rank = buffer.readInt();
    headSid = buffer.readUnsignedShort();
    frameSid = buffer.readUnsignedShort();
    isBeaten = buffer.readBoolean();
}

void CrossServerIntegrateChallenger::byteReadDetailInfo(client::IoBuffer& buffer)
{
    constexpr int fleetSize = 5;
    byteRead(buffer);
    fleets.clear();
    for (int i = buffer.limitCount(buffer.readUnsignedByte(), fleetSize); i > 0; --i)
        fleets.emplace_back(make<Fleet>())->bytesRead(&buffer);
    officers.clear();
    int places = buffer.limitCount(buffer.readUnsignedByte());
    for (int place = 0; place < places; ++place) {
        if (!buffer.readBoolean())
            continue;
        buffer.readInt();
        int sid = buffer.readUnsignedShort();
        int officersRank = buffer.readUnsignedByte();
        int officersLevel = buffer.readUnsignedByte();
        buffer.readInt();
        officers.push_back(OfficerInfo::myCreateOneOfficerInfoWithSid_Rank_Level(sid, officersRank, officersLevel));
        officers.back()->setTheLocation(place);
        officers.back()->bytesReadEquip(&buffer);
    }
}

void IntegrateProp::byteRead(client::IoBuffer& buffer)
{
    propSid = buffer.readUnsignedShort();
    price = buffer.readInt();
    buyLimit = buffer.readUnsignedShort();
    bought = buffer.readUnsignedShort();
}
