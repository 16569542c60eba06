/*
 * Reads the count before the sid; a negative count becomes 0.
 */
#include "sample/island/Troop.h"

#include "client/IoBuffer.h"

void Troop::bytesRead(client::IoBuffer* buffer)
{
    setNum(buffer->readInt());
    m_sid = buffer->readShort();
}
