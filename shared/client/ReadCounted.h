#pragma once

#include "client/IoBuffer.h"

namespace client {

// Calls read for each of count records. If the buffer's unread bytes can't hold as many, calls it less often.
template <class Read> void readCounted(IoBuffer* buffer, int count, int smallestRecord, Read read)
{
    for (int i = buffer->limitCount(count, smallestRecord); i > 0 && !buffer->hasFailed(); --i)
        read();
}

} // namespace client
