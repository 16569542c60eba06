#pragma once

#include "client/IoBuffer.h"

namespace client {

// Reads so many records, or as many as the unread bytes can hold.
template <class Read> void readCounted(IoBuffer* buffer, int count, int smallestRecord, Read read)
{
    for (int i = buffer->limitCount(count, smallestRecord); i > 0 && !buffer->hasFailed(); --i)
        read();
}

} // namespace client
