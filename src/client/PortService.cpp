/*
 * Hands each incoming body to the handler registered for the port number at its start. Reading
 * that number moves the offset on, so the handler begins at the contents; a body for a port
 * without a handler is dropped.
 */
#include "client/PortService.h"

#include "client/IoBuffer.h"
#include "engine/base/Log.h"

namespace client {

void PortService::setPort(int port, engine::Ref<TransmitHandler> handler)
{
    if (!engine::check(port >= 0 && port < 65535, "there is no such client port"))
        return;
    if (handler)
        m_handlers[port] = std::move(handler);
    else
        m_handlers.erase(port);
}

engine::Ref<TransmitHandler> PortService::getPort(int port) const
{
    auto found = m_handlers.find(port);
    return found == m_handlers.end() ? nullptr : found->second;
}

void PortService::transmit(Connect& connection, IoBuffer& body)
{
    // Held: a handler may unregister itself during the call.
    if (engine::Ref<TransmitHandler> handler = getPort(body.readUnsignedShort()))
        handler->transmit(connection, body);
}

} // namespace client
