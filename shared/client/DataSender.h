#pragma once

namespace client {

class IoBuffer;

// Sends the payload's unread bytes as one frame, and doesn't change the payload.
class DataSender {
public:
    virtual ~DataSender() = default;
    virtual void send(IoBuffer& payload) = 0;
};

} // namespace client
