#include "client/TcpConnect.h"

#include "client/BufferKit.h"
#include "client/Timer.h"
#include "client/TransmitHandler.h"
#include "engine/base/Log.h"

#include <boost/asio.hpp>

#include <array>
#include <deque>
#include <list>

namespace client {

namespace asio = boost::asio;
using asio::ip::tcp;
using boost::system::error_code;

namespace {

constexpr int nextAddressTimer = 1;
constexpr int nextAddressDelay = 300;

} // namespace

struct TcpConnect::Socket {
    explicit Socket(asio::io_context& service)
        : socket(service)
        , resolver(service)
    {
    }
    tcp::socket socket;
    tcp::resolver resolver;
    std::deque<tcp::endpoint> untried; // addresses of the server to which no attempt has begun yet
    std::list<tcp::socket> attempts; // those that are connecting now, each to another address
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
    // Each pending operation of the socket holds a reference, so that this object isn't destroyed before.
    engine::Ref<TcpConnect> self(this);
    // For names, address_configured leaves out kinds of addresses (IPv4 or IPv6) that the device doesn't have: some name
    // servers never answer about them. It would also refuse 127.0.0.1 on a device that has only IPv6.
    error_code isName;
    asio::ip::make_address(url.address(), isName);
    m_socket->resolver.async_resolve(url.address(), url.port(),
        tcp::resolver::numeric_service | (isName ? tcp::resolver::address_configured : tcp::resolver::numeric_host),
        [self](const error_code& error, const tcp::resolver::results_type& endpoints) {
            if (!self->m_callback)
                return;
            getTimer()->add(TimerEvent::once(self.get(), 0, connectTimeout));
            if (error) // if the address isn't found, the attempt ends with its time-out
                return;
            self->m_socket->untried.assign(endpoints.begin(), endpoints.end());
            self->tryNextAddress();
        });
}

// Tries the addresses of the server side by side, each a little later than the one before: a silent one would use up the
// time for connecting. The first that answers is taken.
void TcpConnect::tryNextAddress()
{
    getTimer()->remove(this, nextAddressTimer);
    if (m_socket->untried.empty())
        return;
    auto attempt = m_socket->attempts.emplace(m_socket->attempts.end(), m_socket->socket.get_executor());
    tcp::endpoint address = m_socket->untried.front();
    m_socket->untried.pop_front();
    getTimer()->add(TimerEvent::once(this, nextAddressTimer, nextAddressDelay));
    attempt->async_connect(address, [self = engine::Ref<TcpConnect>(this), attempt](const error_code& error) {
        Socket& own = *self->m_socket;
        if (own.attempts.empty()) // another address has answered, or the connection has been closed
            return;
        if (error) {
            own.attempts.erase(attempt);
            if (!own.untried.empty())
                return self->tryNextAddress();
            if (!own.attempts.empty())
                return;
        } else {
            own.socket = std::move(*attempt);
            own.attempts.clear();
        }
        self->connectOver(error);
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

void TcpConnect::onTimer(TimerEvent& event)
{
    if (event.id == nextAddressTimer)
        tryNextAddress();
    else
        connectOver(std::make_error_code(std::errc::timed_out));
}

void TcpConnect::close()
{
    bool wasActive = isActive();
    Connect::close();
    getTimer()->remove(this);
    m_callback = nullptr;
    error_code ignored;
    m_socket->resolver.cancel();
    m_socket->attempts.clear();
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
