#pragma once

namespace client {

class IoBuffer;

// Sends the unread bytes of a payload as one frame. The payload stays as it is.
class DataSender {
public:
    virtual ~DataSender() = default;
    virtual void send(IoBuffer& payload) = 0;
};

} // namespace client
