#pragma once

#include "client/TransmitHandler.h"
#include "engine/base/Object.h"

#include <vector>

namespace client {

// Passes each frame to the handler of the client port that the frame names. Frames for ports without a handler are
// dropped.
class PortService : public engine::Object, public TransmitHandler {
public:
    // Replaces the port's former handler; null removes it.
    void setPort(int port, engine::Ref<TransmitHandler> handler);
    engine::Ref<TransmitHandler> getPort(int port) const;
    void transmit(Connect& connection, IoBuffer& body) override;

private:
    struct Port {
        engine::Ref<TransmitHandler> handler;
        engine::Ref<engine::Object> object; // the handler again, as an Object: holding it during a call then needs no dynamic cast
    };
    std::vector<Port> m_ports; // the index is the port's number
};

} // namespace client
