#pragma once

namespace client {

class Connect;
class IoBuffer;

// Receives the frames for one client port. The body is read from the first byte after the port's number.
class TransmitHandler {
public:
    virtual ~TransmitHandler() = default;
    virtual void transmit(Connect& connection, IoBuffer& body) = 0;
};

} // namespace client
