#pragma once

#include "client/IoBuffer.h"

#include <boost/asio.hpp>

#include <optional>
#include <string>

// Bytes as they go over the wire.
std::string bytesOf(std::initializer_list<int> numbers);
std::string frame(int port, std::string_view payload);

// The other end of a connection, on the test's own thread: it only acts when the test says so, and lets the client
// go on while it waits.
class Peer {
public:
    std::string url(const std::string& protocol = "TCP") const { return protocol + "://LocalHost:" + std::to_string(m_place.port()); }
    bool accept();
    void send(std::string_view bytes) { boost::asio::write(*m_socket, boost::asio::buffer(bytes)); }
    std::string read(std::size_t count);
    std::size_t unread() { return m_socket->available(); }
    // The next request, from its server port on.
    client::IoBuffer readRequest();
    void answer(client::IoBuffer request, const client::IoBuffer& reply);

    void hangUp() { m_socket.reset(); }
    void stop() { m_acceptor.close(); }
    void startAgain() { m_acceptor = boost::asio::ip::tcp::acceptor(m_service, m_place); }

private:
    boost::asio::io_context m_service;
    boost::asio::ip::tcp::acceptor m_acceptor { m_service, { boost::asio::ip::address_v4::loopback(), 0 } };
    boost::asio::ip::tcp::endpoint m_place = m_acceptor.local_endpoint();
    std::optional<boost::asio::ip::tcp::socket> m_socket;
};
