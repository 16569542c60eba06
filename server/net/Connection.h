#pragma once

#include "server/net/Faults.h"

#include <boost/asio/ip/tcp.hpp>

#include <memory>
#include <string>

namespace practice {

// A connection to a client. Sends answers, and also makes them go wrong where a test wants a fault.
class Connection : public std::enable_shared_from_this<Connection> {
public:
    explicit Connection(boost::asio::ip::tcp::socket socket);
    virtual ~Connection() = default;

    virtual bool isKnown() const { return false; } // whether somebody has logged in on this connection
    void close();

protected:
    void send(std::string bytes, std::optional<Fault> fault = {});
    void endAfterSending();
    boost::asio::ip::tcp::socket& socket() { return m_socket; }

private:
    void write(const std::string& bytes);
    void writeUnsent();

    boost::asio::ip::tcp::socket m_socket;
    std::string m_unsent;
    std::string m_sending;
    bool m_endsAfterSending = false;
};

} // namespace practice
