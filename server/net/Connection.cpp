/*
 * Sends bytes to a client with at most one asynchronous write running at a time. `send` applies a
 * fault, `write` appends to `m_unsent`, and `writeUnsent` moves that text to `m_sending`. The
 * handler of the finished write starts the next one or closes the connection. A filled `m_sending`
 * therefore means that a write is running.
 */
#include "server/net/Connection.h"

#include <boost/asio.hpp>

namespace practice {

namespace asio = boost::asio;
using boost::system::error_code;

namespace {

constexpr auto delay = std::chrono::seconds(1);
constexpr std::size_t longestBacklog = 4 << 20; // how many bytes may wait for a client that doesn't read them

} // namespace

Connection::Connection(asio::ip::tcp::socket socket)
    : m_socket(std::move(socket))
{
    error_code ignored;
    // Otherwise news would wait until the client has confirmed the reply before them.
    m_socket.set_option(asio::ip::tcp::no_delay(true), ignored);
}

void Connection::close()
{
    error_code ignored;
    m_socket.close(ignored);
}

void Connection::endAfterSending()
{
    m_endsAfterSending = true;
    if (m_sending.empty())
        close();
}

void Connection::send(std::string bytes, std::optional<Fault> fault)
{
    if (fault == Fault::LoseReply)
        return;
    if (fault == Fault::DelayReply) {
        auto timer = std::make_shared<asio::steady_timer>(m_socket.get_executor(), delay);
        // The handler holds the timer, too, since destroying it would cancel the wait.
        timer->async_wait([self = shared_from_this(), timer, bytes = std::move(bytes)](const error_code&) { self->write(bytes); });
    } else if (fault == Fault::CutReply) {
        // `bytes` mustn't be empty here. The last byte is dropped, and the connection closes
        // behind the rest.
        bytes.pop_back();
        write(bytes);
        endAfterSending();
    } else {
        write(bytes);
    }
}

void Connection::write(const std::string& bytes)
{
    if (m_endsAfterSending || !m_socket.is_open())
        return;
    // The check comes before the new bytes are added, so one message may exceed the limit; the
    // message after it closes the connection.
    if (m_sending.size() + m_unsent.size() > longestBacklog)
        return close();
    m_unsent += bytes;
    if (m_sending.empty())
        writeUnsent();
}

void Connection::writeUnsent()
{
    // `m_sending` is empty here, so the swap also empties `m_unsent`. The write refers to
    // `m_sending` without copying it, so nothing may change that text until the handler runs.
    m_sending.swap(m_unsent);
    asio::async_write(m_socket, asio::buffer(m_sending), [self = shared_from_this()](const error_code& error, std::size_t) {
        self->m_sending.clear();
        if (error)
            self->close();
        else if (!self->m_unsent.empty())
            self->writeUnsent();
        else if (self->m_endsAfterSending)
            self->close();
    });
}

} // namespace practice
