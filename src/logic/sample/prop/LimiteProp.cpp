/*
 * Reads the count, then the purchase numbers, which follow only when the count is 0.
 */
#include "sample/prop/LimiteProp.h"

#include "client/IoBuffer.h"

void LimiteProp::bytesRead(client::IoBuffer* buffer)
{
    NormalProp::bytesRead(buffer);
    if (getCount() != 0)
        return;
    m_currrntCount = buffer->readUnsignedByte();
    m_limit = buffer->readUnsignedByte();
}
