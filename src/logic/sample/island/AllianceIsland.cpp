#include "sample/island/AllianceIsland.h"

#include "client/IoBuffer.h"

void AllianceIsland::bytesRead(client::IoBuffer* buffer)
{
    PreviewIsland::bytesRead(buffer);
    for (int i = buffer->limitCount(buffer->readByte(), 2); i > 0; --i)
        buffer->readUnsignedShort(); // the sid of a bonus, which only the server needs
}
