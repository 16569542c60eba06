/*
 * Reads a garrison from the buffer: first the percentage, then the counted fleets, and the refill
 * flag last.
 */
#include "game/alliancebattle/Garrison.h"

#include "client/IoBuffer.h"
#include "sample/RecordReader.h"

void Garrison::bytesRead(client::IoBuffer* buffer)
{
    fightBuffer = buffer->readByte();
    fleets = readRecords<Fleet>(*buffer, buffer->readByte());
    isAutoFull = buffer->readBoolean();
}
