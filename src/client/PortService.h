#pragma once

#include "client/TransmitHandler.h"
#include "engine/base/Object.h"

#include <vector>

namespace client {

// Hands each frame to the handler of the client port that it names. A frame for a port without one is dropped.
class PortService : public engine::Object, public TransmitHandler {
public:
    // Replaces the former handler. Null unregisters the port.
    void setPort(int port, engine::Ref<TransmitHandler> handler);
    engine::Ref<TransmitHandler> getPort(int port) const;
    void transmit(Connect& connection, IoBuffer& body) override;

private:
    struct Port {
        engine::Ref<TransmitHandler> handler;
        engine::Ref<engine::Object> object; // the same; counting it needs no look at its class, for each frame
    };
    std::vector<Port> m_ports; // as many as have been used
};

} // namespace client
