#pragma once

#include "client/Connect.h"
#include "client/FrameReader.h"
#include "client/ServerRandom.h"
#include "client/TimerEvent.h"

#include <memory>
#include <string>
#include <system_error>

namespace boost::asio {
class io_context;
}

namespace client {

class TcpConnect;

// Is told how an attempt to connect went.
class NetCallback {
public:
    virtual ~NetCallback() = default;
    virtual void connectHandle(const std::error_code& error, TcpConnect& connection) = 0;
};

// A connection over TCP. Everything happens while the event service is polled; nothing waits for the network.
// Once closed it stays so. Its end is told once, by the next poll, whichever side and whatever failure ended it.
class TcpConnect : public Connect, public TimerListener {
public:
    static constexpr const char* PROTOCOL = "tcp";
    static constexpr int connectTimeout = 5000;
    static constexpr std::size_t longestBacklog = 4 << 20; // of bytes that the server doesn't take

    TcpConnect(boost::asio::io_context& service, NetCallback* callback);
    ~TcpConnect() override;

    const char* protocol() const override { return PROTOCOL; }
    void open(const URL& url) override;
    using Connect::open;
    void close() override;
    // Closes it so that what is still on its way never arrives: the server can't carry out an order that is given up.
    void abandon();
    void send(IoBuffer& payload) override;
    void next(); // reads on, unless frames wait for the pump
    void dataHandle(TransmitHandler& handler) override;
    void serialInit(int seed);
    void onTimer(TimerEvent& event) override;

private:
    struct Socket;

    void connectOver(const std::error_code& error);
    void startReceive();
    void flush();

    std::unique_ptr<Socket> m_socket;
    engine::Weak<NetCallback> m_callback;
    NormalSerialNumHandle m_serials;
    FrameReader m_reader;
    std::string m_unsent; // what the socket hasn't taken yet
    bool m_receiving = false;
    bool m_flushing = false;
};

} // namespace client
