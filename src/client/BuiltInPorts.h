#pragma once

#include "client/ChangeListener.h"
#include "client/TransmitHandler.h"
#include "engine/base/Object.h"

// The client ports that the network library serves itself.
namespace client {

// Sends back what it gets.
class EchoPort : public engine::Object, public TransmitHandler {
public:
    void transmit(Connect& connection, IoBuffer& body) override;
};

// The answers to the connection factory's pings.
class PingPort : public engine::Object, public TransmitHandler {
public:
    void transmit(Connect& connection, IoBuffer& body) override;
};

// The account has logged in from somewhere else: the listener is told 250 with the server's text.
class LoginCollisionPort : public engine::Object, public TransmitHandler {
public:
    static constexpr int clientPort = 701;
    static constexpr int eventCollision = 250;

    void setListener(ChangeListener* listener) { m_listener = listener; }
    void transmit(Connect& connection, IoBuffer& body) override;

private:
    engine::Weak<ChangeListener> m_listener;
};

// Prints a value of each kind, to compare the encodings with a server's.
class TestPort : public engine::Object, public TransmitHandler {
public:
    void transmit(Connect& connection, IoBuffer& body) override;
};

// Lets a server reseed the serial numbers. It is on no port by default.
class SnPort : public engine::Object, public TransmitHandler {
public:
    void transmit(Connect& connection, IoBuffer& body) override;
};

} // namespace client
