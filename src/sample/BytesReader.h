#pragma once

namespace client {
class IoBuffer;
}

// Fills itself from what the server sent.
class BytesReader {
public:
    virtual ~BytesReader() = default;
    virtual void bytesRead(client::IoBuffer* buffer) = 0;
};
