#pragma once

namespace client {

class Connect;
class IoBuffer;

// Receives the frames of one client port. The body's next byte is the first one after the port.
class TransmitHandler {
public:
    virtual ~TransmitHandler() = default;
    virtual void transmit(Connect& connection, IoBuffer& body) = 0;
};

} // namespace client
