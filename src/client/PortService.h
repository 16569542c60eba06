#pragma once

#include "client/TransmitHandler.h"
#include "engine/base/Object.h"

#include <unordered_map>

namespace client {

// Hands each frame to the handler of the client port that it names. A frame for a port without one is dropped.
class PortService : public engine::Object, public TransmitHandler {
public:
    // Replaces the former handler. Null unregisters the port.
    void setPort(int port, engine::Ref<TransmitHandler> handler);
    engine::Ref<TransmitHandler> getPort(int port) const;
    void transmit(Connect& connection, IoBuffer& body) override;

private:
    std::unordered_map<int, engine::Ref<TransmitHandler>> m_handlers;
};

} // namespace client
