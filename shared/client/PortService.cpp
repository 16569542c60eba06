#include "client/PortService.h"

#include "client/IoBuffer.h"
#include "engine/base/Log.h"

namespace client {

void PortService::setPort(int port, engine::Ref<TransmitHandler> handler)
{
    if (!engine::check(port >= 0 && port < 65535, "there is no such client port"))
        return;
    auto index = static_cast<std::size_t>(port);
    if (index >= m_ports.size())
        m_ports.resize(index + 1);
    m_ports[index] = { handler, engine::as<engine::Object>(handler) };
}

engine::Ref<TransmitHandler> PortService::getPort(int port) const
{
    auto index = static_cast<std::size_t>(port);
    return index < m_ports.size() ? m_ports[index].handler : nullptr;
}

void PortService::transmit(Connect& connection, IoBuffer& body)
{
    auto index = static_cast<std::size_t>(body.readUnsignedShort());
    if (index >= m_ports.size() || !m_ports[index].handler)
        return;
    engine::Ref<engine::Object> held = m_ports[index].object; // keeps the handler alive if it unregisters itself during the call
    m_ports[index].handler->transmit(connection, body);
}

} // namespace client
