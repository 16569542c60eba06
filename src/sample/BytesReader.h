#pragma once

namespace client {
class IoBuffer;
}

// An object that reads its values from the server's messages.
class BytesReader {
public:
    virtual ~BytesReader() = default;
    virtual void bytesRead(client::IoBuffer* buffer) = 0;
};
