/*
 * Interface for objects that read their own state from a buffer.
 */
#pragma once

namespace client {
class IoBuffer;
}

class BytesReader {
public:
    virtual ~BytesReader() = default;
    virtual void bytesRead(client::IoBuffer* buffer) = 0;
};
