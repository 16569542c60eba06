/*
 * Plays the server's side of a connection on the test's thread. Waiting goes through pumpUntil, so
 * the client's network code runs on meanwhile. A test accepts first, then reads a request and
 * passes it to answer, which sends a framed reply.
 */
#include "support/Peer.h"

#include "support/Pump.h"

using boost::asio::ip::tcp;
using client::IoBuffer;

std::string bytesOf(std::initializer_list<int> numbers)
{
    IoBuffer buffer;
    for (int number : numbers)
        buffer.writeInt(number);
    return std::string(buffer.unread());
}

std::string frame(int port, std::string_view payload)
{
    IoBuffer buffer;
    // The length counts the two bytes of the port as well, so a payload of 4 gives 6.
    buffer.writeInt(static_cast<int>(payload.size()) + 2);
    buffer.writeShort(port);
    buffer.write(payload.data(), static_cast<int>(payload.size()));
    return std::string(buffer.unread());
}

bool Peer::accept()
{
    m_acceptor.non_blocking(true);
    boost::system::error_code error;
    return pumpUntil([&] {
        m_socket = tcp::socket(m_service);
        m_acceptor.accept(*m_socket, error);
        return !error;
    });
}

std::string Peer::read(std::size_t count)
{
    std::string bytes(count, '\0');
    // After a timeout the result is count zero bytes, not a shorter string.
    if (pumpUntil([&] { return m_socket->available() >= count; }))
        boost::asio::read(*m_socket, boost::asio::buffer(bytes));
    return bytes;
}

IoBuffer Peer::readRequest()
{
    IoBuffer header(read(8));
    header.readInt(); // the serial number
    return IoBuffer(read(static_cast<std::size_t>(header.readInt())));
}

void Peer::answer(IoBuffer request, const IoBuffer& reply)
{
    constexpr int succeeded = 200;
    // The request starts at the server port; two bytes on come the return port and an int that the
    // reply repeats.
    request.setOffset(2);
    int returnPort = request.readUnsignedShort();
    IoBuffer payload;
    payload.writeInt(request.readInt());
    payload.writeShort(succeeded);
    payload.write(reply.getArray(), reply.top());
    send(frame(returnPort, payload.unread()));
}
