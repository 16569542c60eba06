/*
 * Turns the seconds left into an end time, which needs no countdown.
 */
#include "sample/officer/BookShelfInfo.h"

#include "client/ClientHelpers.h"
#include "client/IoBuffer.h"

void BookShelfInfo::byteRead(client::IoBuffer* buffer) { m_endTime = client::timeIn(buffer->readInt()); }
