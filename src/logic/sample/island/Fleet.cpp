/*
 * Reads sid, ship count and formation slot in the order in which the buffer holds them.
 */
#include "sample/island/Fleet.h"

#include "client/IoBuffer.h"

void Fleet::bytesRead(client::IoBuffer* buffer)
{
    setSid(buffer->readShort());
    setNum(buffer->readUnsignedShort());
    m_index = buffer->readUnsignedByte();
}
