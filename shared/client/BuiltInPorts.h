#pragma once

#include "client/ChangeListener.h"
#include "client/TransmitHandler.h"
#include "engine/base/Object.h"

namespace client {

// Sends each message back to the server, unchanged.
class EchoPort : public engine::Object, public TransmitHandler {
public:
    void transmit(Connect& connection, IoBuffer& body) override;
};

// Receives the server's answers to the pings of ConnectFactory, and measures how long they took.
class PingPort : public engine::Object, public TransmitHandler {
public:
    void transmit(Connect& connection, IoBuffer& body) override;
};

// The server reports that the same account has logged in elsewhere. The listener gets event 250 with the server's text.
class LoginCollisionPort : public engine::Object, public TransmitHandler {
public:
    static constexpr int clientPort = 701;
    static constexpr int eventCollision = 250;

    void setListener(ChangeListener* listener) { m_listener = listener; }
    void transmit(Connect& connection, IoBuffer& body) override;

private:
    engine::Weak<ChangeListener> m_listener;
};

// Prints a number or character that the server has sent, to check that both sides encode values alike.
class TestPort : public engine::Object, public TransmitHandler {
public:
    void transmit(Connect& connection, IoBuffer& body) override;
};

// Lets a server set the serial number of the connection's next frame. The library registers this handler on no port.
class SnPort : public engine::Object, public TransmitHandler {
public:
    void transmit(Connect& connection, IoBuffer& body) override;
};

} // namespace client
