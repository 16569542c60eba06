#pragma once

#include "client/ConnectFactory.h"
#include "client/Timer.h"
#include "stage/Pump.h"

#include <boost/asio.hpp>
#include <linux/sockios.h>
#include <sys/ioctl.h>

#include <optional>
#include <string>
#include <string_view>

// The other end of a client's connection, on the test's own thread. It acts only when the test says so, and lets the
// client run while it waits. The client sends no pings, which would come between the messages that a test reads.
class Peer {
    using tcp = boost::asio::ip::tcp;

public:
    Peer() { client::getTimer()->remove(client::getConnectFactory()); }
    ~Peer() { client::getTimer()->add({ client::getConnectFactory(), 0, nullptr, client::ConnectFactory::pingInterval }); }
    Peer(const Peer&) = delete;
    Peer& operator=(const Peer&) = delete;

    std::string url() const { return "TCP://127.0.0.1:" + std::to_string(m_place.port()); }
    bool accept()
    {
        m_acceptor.non_blocking(true);
        boost::system::error_code error;
        return pumpUntil([&] {
            m_socket = tcp::socket(m_service);
            m_acceptor.accept(*m_socket, error);
            return !error;
        });
    }
    void send(std::string_view bytes) { boost::asio::write(*m_socket, boost::asio::buffer(bytes)); }
    // Returns once all of it has reached the client's socket, which has room for some 60 KB.
    void deliver(std::string_view bytes)
    {
        send(bytes);
        int underWay = 1;
        for (Patience patience; underWay > 0 && patience.lasts(); std::this_thread::yield())
            ioctl(m_socket->native_handle(), SIOCOUTQ, &underWay);
    }
    std::string read(std::size_t count)
    {
        std::string bytes(count, '\0');
        if (pumpUntil([&] { return m_socket->available() >= count; }))
            boost::asio::read(*m_socket, boost::asio::buffer(bytes));
        return bytes;
    }
    std::size_t unread() { return m_socket->available(); }
    // Whether the client has dropped the connection and everything that was still on its way.
    bool isAbandoned()
    {
        m_socket->non_blocking(true);
        char byte = 0;
        boost::system::error_code error;
        pumpUntil([&] {
            m_socket->read_some(boost::asio::buffer(&byte, 1), error);
            return error && error != boost::asio::error::would_block;
        });
        return error == boost::asio::error::connection_reset;
    }
    void hangUp() { m_socket.reset(); }
    void stop() { m_acceptor.close(); }
    void startAgain() { m_acceptor = tcp::acceptor(m_service, m_place); }

private:
    boost::asio::io_context m_service;
    tcp::acceptor m_acceptor { m_service, { boost::asio::ip::address_v4::loopback(), 0 } };
    tcp::endpoint m_place = m_acceptor.local_endpoint();
    std::optional<tcp::socket> m_socket;
};
