#include "client/TcpConnect.h"

#include "client/BufferKit.h"
#include "client/Timer.h"
#include "client/TransmitHandler.h"
#include "engine/base/Log.h"

#include <boost/asio.hpp>

#include <array>

namespace client {

namespace asio = boost::asio;
using asio::ip::tcp;
using boost::system::error_code;

struct TcpConnect::Socket {
    explicit Socket(asio::io_context& service)
        : socket(service)
        , resolver(service)
    {
    }
    tcp::socket socket;
    tcp::resolver resolver;
    std::array<char, 16384> received {};
};

TcpConnect::TcpConnect(asio::io_context& service, NetCallback* callback)
    : m_socket(std::make_unique<Socket>(service))
    , m_callback(callback)
{
}

TcpConnect::~TcpConnect() = default;

void TcpConnect::open(const URL& url)
{
    engine::check(m_callback, "have no Callback");
    Connect::open(url);
    getTimer()->add(TimerEvent::once(this, 0, connectTimeout));
    // Each pending operation of the socket holds a reference, so that this object isn't destroyed before.
    engine::Ref<TcpConnect> self(this);
    // address_configured leaves out kinds of addresses (IPv4 or IPv6) that the device doesn't have: trying them would
    // use up the time for connecting.
    m_socket->resolver.async_resolve(url.address(), url.port(), tcp::resolver::numeric_service | tcp::resolver::address_configured,
        [self](const error_code& error, const tcp::resolver::results_type& endpoints) {
            if (error || !self->m_callback) // if the address isn't found, the attempt ends with its time-out
                return;
            asio::async_connect(
                self->m_socket->socket, endpoints, [self](const error_code& failure, const tcp::endpoint&) { self->connectOver(failure); });
        });
}

void TcpConnect::connectOver(const std::error_code& error)
{
    getTimer()->remove(this);
    if (!error) {
        error_code ignored;
        m_socket->socket.non_blocking(true, ignored);
        m_socket->socket.set_option(tcp::no_delay(true), ignored);
    }
    if (engine::Ref<NetCallback> callback = m_callback.lock())
        callback->connectHandle(error, *this);
}

void TcpConnect::onTimer(TimerEvent&) { connectOver(std::make_error_code(std::errc::timed_out)); }

void TcpConnect::close()
{
    bool wasActive = isActive();
    Connect::close();
    getTimer()->remove(this);
    m_callback = nullptr;
    error_code ignored;
    m_socket->resolver.cancel();
    m_socket->socket.close(ignored);
    if (!wasActive)
        return;
    // Tells the listeners later, since the caller may be in a loop over the list of connections.
    asio::post(m_socket->socket.get_executor(), [self = engine::Ref<TcpConnect>(this)] { self->change(self.get(), eventEnded); });
}

void TcpConnect::abandon()
{
    error_code ignored;
    m_socket->socket.set_option(asio::socket_base::linger(true, 0), ignored);
    close();
}

void TcpConnect::send(IoBuffer& payload)
{
    if (!engine::check(isActive(), "connect no active."))
        return;
    std::array<char, 8> header;
    BufferKit::writeInt(header.data(), 0, m_serials.serial());
    BufferKit::writeInt(header.data(), 4, payload.length());
    m_unsent.append(header.data(), header.size());
    m_unsent += payload.unread();
    flush();
    if (!isActive() || m_unsent.size() <= longestBacklog)
        return;
    engine::logError("the server leaves %d bytes unread: the connection ends", static_cast<int>(m_unsent.size()));
    close();
}

// Writes as much as the socket accepts now, and the rest when it is ready again. So nobody has to wait for a server
// that has stopped reading.
void TcpConnect::flush()
{
    if (m_flushing || !isActive())
        return;
    error_code error;
    std::size_t written = m_socket->socket.write_some(asio::buffer(m_unsent), error);
    m_unsent.erase(0, written);
    if (error && error != asio::error::would_block)
        return close();
    if (m_unsent.empty())
        return;
    m_flushing = true;
    m_socket->socket.async_wait(tcp::socket::wait_write, [self = engine::Ref<TcpConnect>(this)](const error_code&) {
        self->m_flushing = false;
        self->flush();
    });
}

void TcpConnect::next()
{
    if (!isActive())
        return;
    if (m_reader.isDamaged()) {
        engine::logError("the server sent a frame of %d bytes: the connection ends", m_reader.bodyLength());
        close();
    } else if (!m_reader.hasFrame()) {
        startReceive();
    }
}

void TcpConnect::startReceive()
{
    if (m_receiving)
        return;
    m_receiving = true;
    m_socket->socket.async_read_some(
        asio::buffer(m_socket->received), [self = engine::Ref<TcpConnect>(this)](const error_code& error, std::size_t count) {
            self->m_receiving = false;
            if (error || count == 0)
                return self->close();
            self->m_reader.append({ self->m_socket->received.data(), count });
            self->next();
        });
}

void TcpConnect::dataHandle(TransmitHandler& handler)
{
    if (!m_reader.hasFrame())
        return;
    engine::Ref<IoBuffer> frame;
    while (isActive() && m_reader.next(frame)) {
        try {
            handler.transmit(*this, *frame);
        } catch (const std::exception& exception) {
            engine::logError("%s", exception.what());
        }
    }
    next();
}

void TcpConnect::serialInit(int seed)
{
    m_serials.initSn(seed);
    change(this, eventReseeded);
}

} // namespace client
