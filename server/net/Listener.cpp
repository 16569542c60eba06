#include "server/net/Listener.h"

#include "server/net/Connection.h"

#include <boost/asio.hpp>

#include <algorithm>

namespace practice {

namespace asio = boost::asio;
using asio::ip::tcp;
using boost::system::error_code;

Listener::Listener(asio::io_context& context, int port, Begin begin)
    : m_acceptor(context, { asio::ip::address_v4::loopback(), static_cast<std::uint16_t>(port) })
    , m_pause(context)
    , m_begin(std::move(begin))
{
    accept();
}

void Listener::accept()
{
    m_acceptor.async_accept([this](const error_code& error, tcp::socket socket) {
        if (error == asio::error::operation_aborted)
            return;
        if (!error) {
            keep(m_begin(std::move(socket)));
            return accept();
        }
        // Perhaps the system has no file left for a connection, so the next attempt has to wait.
        m_pause.expires_after(std::chrono::milliseconds(100));
        m_pause.async_wait([this](const error_code& end) {
            if (!end)
                accept();
        });
    });
}

// Closes the oldest connection without a login where there are too many. There is no time limit, since a player who
// waits for a code by mail hasn't logged in either.
void Listener::keep(const std::shared_ptr<Connection>& line)
{
    constexpr std::ptrdiff_t mostStrangers = 200;
    std::erase_if(m_lines, [](const auto& one) { return one.expired(); });
    m_lines.push_back(line);
    auto isStranger = [](const auto& one) { return !one.lock()->isKnown(); };
    if (std::ranges::count_if(m_lines, isStranger) <= mostStrangers)
        return;
    auto oldest = std::ranges::find_if(m_lines, isStranger);
    oldest->lock()->close();
    m_lines.erase(oldest);
}

} // namespace practice
