/*
 * Reads the state of the envelopes and tells whether a share can still be taken.
 */
#include "game/alliance/PaychecksManager.h"

#include "client/ClientHelpers.h"
#include "client/ReadMoment.h"
#include "sample/RecordReader.h"

void PaychecksManager::bytesRead(client::IoBuffer* buffer)
{
    m_num = buffer->readUnsignedByte();
    m_time = client::readMomentFromNow(*buffer);
    m_canGet = buffer->readBoolean();
    // The count is read first, being an argument; the records follow it.
    m_records = readRecords<PaychecksRecord>(*buffer, buffer->readUnsignedShort());
}

bool PaychecksManager::isWaiting() const { return m_canGet && m_time > client::currentRectifiedTimeSeconds(); }
