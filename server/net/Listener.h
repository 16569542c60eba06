#pragma once

#include <boost/asio/ip/tcp.hpp>
#include <boost/asio/steady_timer.hpp>

#include <functional>
#include <memory>
#include <vector>

namespace practice {

class Connection;

// Accepts connections to a port for as long as the object lives.
class Listener {
public:
    using Begin = std::function<std::shared_ptr<Connection>(boost::asio::ip::tcp::socket)>;

    Listener(boost::asio::io_context& context, int port, Begin begin);

    int port() const { return m_acceptor.local_endpoint().port(); }

private:
    void accept();
    void keep(const std::shared_ptr<Connection>& line);

    boost::asio::ip::tcp::acceptor m_acceptor;
    boost::asio::steady_timer m_pause;
    Begin m_begin;
    std::vector<std::weak_ptr<Connection>> m_lines; // the oldest connection first
};

} // namespace practice
