#include "client/BuiltInPorts.h"

#include "client/BufferKit.h"
#include "client/ClientHelpers.h"
#include "client/IoBuffer.h"
#include "client/TcpConnect.h"
#include "engine/base/Values.h"

#include <fmt/format.h>

#include <iostream>

namespace client {

void EchoPort::transmit(Connect& connection, IoBuffer& body)
{
    if (connection.isActive())
        connection.send(body);
}

void PingPort::transmit(Connect& connection, IoBuffer& body)
{
    if (body.readInt() != connection.getPingCode())
        return;
    std::int64_t now = elapsedMillis();
    connection.setPing(static_cast<int>(now - connection.getPingTime()));
    connection.setActiveTime(now);
}

void LoginCollisionPort::transmit(Connect&, IoBuffer& body)
{
    body.readUtf();
    auto text = engine::make<engine::String>(body.readUtf());
    if (engine::Ref<ChangeListener> listener = m_listener.lock())
        listener->changeO(this, eventCollision, text.get());
}

void TestPort::transmit(Connect&, IoBuffer& body)
{
    auto describe = [&body](int kind) -> std::string {
        switch (kind) {
        case 1: {
            int value = body.readByte();
            return fmt::format("{}\n{}\n", value, body.readUnsignedByte());
        }
        case 2: {
            int value = body.readShort();
            return fmt::format("{}\n{}\n", value, body.readUnsignedShort());
        }
        case 3:
            return fmt::format(">>>>>>>>>:{}\n", BufferKit::writeUTF(std::wstring(1, static_cast<wchar_t>(body.readWChar()))));
        case 4:
            return fmt::format("{}\n", body.readInt());
        case 5:
            return fmt::format("{}\n", body.readLongLong());
        case 6:
            return fmt::format("{}\n", body.readFloat());
        case 7:
            return fmt::format("{}\n", body.readDouble());
        default:
            return {};
        }
    };
    std::cout << describe(body.readUnsignedByte()) << std::flush;
}

void SnPort::transmit(Connect& connection, IoBuffer& body)
{
    if (auto* tcp = dynamic_cast<TcpConnect*>(&connection))
        tcp->serialInit(body.readInt());
}

} // namespace client
