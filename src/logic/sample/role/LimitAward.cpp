/*
 * Reads one reward, turning its remaining seconds into the moment when it expires.
 */
#include "sample/role/LimitAward.h"

#include "client/ClientHelpers.h"
#include "client/IoBuffer.h"

void LimitAward::bytesRead(client::IoBuffer* buffer)
{
    m_index = buffer->readInt();
    m_propSid = buffer->readUnsignedShort();
    m_time = client::timeIn(buffer->readInt());
}
