/*
 * Reads the records of the ladder between servers from the buffer. The fields have no tags, so the
 * order and width of the reads are the format itself.
 */
#include "game/crossserver/LadderRecords.h"

#include "client/IoBuffer.h"
#include "sample/RecordReader.h"

using namespace engine;

// Leaves degree alone, as the record doesn't hold it.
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
    byteRead(buffer);
    // The number of ships comes first, in one byte.
    fleets = readRecords<Fleet>(buffer, buffer.readUnsignedByte());
    officers = OfficerInfo::bytesReadPlaces(&buffer);
}

// Reads 2 + 4 + 2 + 2 = 10 bytes, which size must match.
void IntegrateProp::byteRead(client::IoBuffer& buffer)
{
    propSid = buffer.readUnsignedShort();
    price = buffer.readInt();
    buyLimit = buffer.readUnsignedShort();
    bought = buffer.readUnsignedShort();
}
