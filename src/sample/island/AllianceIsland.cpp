/*
 * Reads an island of an alliance: first what each preview island has, then a counted list of sids.
 */
#include "sample/island/AllianceIsland.h"

#include "client/IoBuffer.h"

void AllianceIsland::bytesRead(client::IoBuffer* buffer)
{
    // The base's fields come first in the buffer, so they must be read before the count.
    PreviewIsland::bytesRead(buffer);
    for (int i = buffer->limitCount(buffer->readByte(), 2); i > 0; --i)
        m_sids.push_back(buffer->readUnsignedShort());
}
