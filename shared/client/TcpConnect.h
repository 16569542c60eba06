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

// Is told whether an attempt to connect succeeded.
class NetCallback {
public:
    virtual ~NetCallback() = default;
    virtual void connectHandle(const std::error_code& error, TcpConnect& connection) = 0;
};

// A TCP connection that never blocks: the connection factory polls its socket once a frame. After close() it can't be
// opened again. When the connection ends, for whatever reason, the listeners get eventEnded once, in the next poll.
class TcpConnect : public Connect, public TimerListener {
public:
    static constexpr const char* PROTOCOL = "tcp";
    static constexpr int connectTimeout = 5000;
    // bytes that may wait for a server that doesn't read; with more, the client closes the connection
    static constexpr std::size_t longestBacklog = 4 << 20;

    TcpConnect(boost::asio::io_context& service, NetCallback* callback);
    ~TcpConnect() override;

    const char* protocol() const override { return PROTOCOL; }
    void open(const URL& url) override;
    using Connect::open;
    void close() override;
    // Closes the connection and discards what hasn't been sent yet, so that the server can't carry out a request that
    // the client has given up.
    void abandon();
    void send(IoBuffer& payload) override;
    void next(); // continues reading, unless complete frames still wait for dataHandle
    void dataHandle(TransmitHandler& handler) override;
    void serialInit(int seed);
    void onTimer(TimerEvent& event) override;

private:
    struct Socket;

    void tryNextAddress();
    void connectOver(const std::error_code& error);
    void startReceive();
    void flush();

    std::unique_ptr<Socket> m_socket;
    engine::Weak<NetCallback> m_callback;
    NormalSerialNumHandle m_serials;
    FrameReader m_reader;
    std::string m_unsent; // bytes that the socket hasn't accepted yet
    bool m_receiving = false;
    bool m_flushing = false;
};

} // namespace client
