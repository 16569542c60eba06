/*
 * Relays TCP connections through a local port. One thread runs all handlers: accept pairs each
 * incoming socket with a new one to the server, and two chains of pass calls copy the bytes, one
 * for each direction. Connections are numbered in order, and goDeaf raises the limit below which
 * the server's bytes are read but not passed on.
 */
#pragma once

#include <boost/asio.hpp>

#include <array>
#include <memory>
#include <string>
#include <thread>

// Passes bytes between a game and a server on this device. After goDeaf(), all that the server sends on open
// connections is lost, though the server still hears the game and no connection ends; later connections work. Real
// connections behave so if a router has forgotten them.
class DeafLine {
    using tcp = boost::asio::ip::tcp;

public:
    explicit DeafLine(const std::string& serverAddress)
        : m_server(boost::asio::ip::address_v4::loopback(),
            static_cast<std::uint16_t>(std::stoi(serverAddress.substr(serverAddress.rfind(':') + 1))))
    {
        // Must come before the thread starts, since run returns at once if there is nothing to
        // wait for.
        accept();
        m_thread = std::thread([this] { m_service.run(); });
    }
    ~DeafLine()
    {
        m_service.stop();
        m_thread.join();
    }
    DeafLine(const DeafLine&) = delete;
    DeafLine& operator=(const DeafLine&) = delete;

    std::string address() const { return "tcp://127.0.0.1:" + std::to_string(m_acceptor.local_endpoint().port()); }
    void goDeaf()
    {
        boost::asio::post(m_service, boost::asio::use_future([this] { m_firstGood = m_lines; })).wait();
    }

private:
    struct Pair {
        tcp::socket game, server;
        int number;
        std::array<char, 16384> asked {}, answered {};
    };

    void accept()
    {
        m_acceptor.async_accept([this](const boost::system::error_code& error, tcp::socket socket) {
            if (error)
                return;
            auto pair = std::make_shared<Pair>(std::move(socket), tcp::socket(m_service), m_lines++);
            boost::system::error_code refused;
            pair->server.connect(m_server, refused);
            pass(pair, pair->game, pair->server, pair->asked);
            pass(pair, pair->server, pair->game, pair->answered);
            accept();
        });
    }
    void pass(const std::shared_ptr<Pair>& pair, tcp::socket& from, tcp::socket& to, std::array<char, 16384>& bytes)
    {
        // The copied pair keeps the sockets and buffers alive that the references point into.
        from.async_read_some(boost::asio::buffer(bytes), [=, this, &from, &to, &bytes](boost::system::error_code error, std::size_t count) {
            const bool isLost = &from == &pair->server && pair->number < m_firstGood;
            if (!error && !isLost)
                boost::asio::write(to, boost::asio::buffer(bytes, count), error);
            // Reads on even if the bytes were lost, so that the connection stays open. The write
            // has finished by now, so the buffer can be filled again.
            if (!error)
                return pass(pair, from, to, bytes);
            pair->game.close(error);
            pair->server.close(error);
        });
    }

    boost::asio::io_context m_service;
    tcp::endpoint m_server;
    tcp::acceptor m_acceptor { m_service, { boost::asio::ip::address_v4::loopback(), 0 } };
    int m_lines = 0;
    int m_firstGood = 0;
    std::thread m_thread;
};
