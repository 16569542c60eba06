#pragma once

#include "client/ActionListener.h"
#include "client/ChangeListenerList.h"
#include "client/PortService.h"
#include "client/TcpConnect.h"

#include <memory>
#include <vector>

namespace client {

// Opens, shares, watches and closes all connections. Its listeners get changeO(factory, 101, connection) when a
// connection has ended.
class ConnectFactory : public engine::Object, public ChangeListener, public NetCallback, public TimerListener {
public:
    static constexpr int actionConnect = 104;
    static constexpr int pingInterval = 5000;
    static constexpr int longestSilence = 30000;

    ConnectFactory();
    ~ConnectFactory() override;

    void start() { m_running = true; }
    void stop() { m_running = false; }
    // Called once a frame: reads from the sockets, writes to them, and passes the frames that have arrived to their
    // ports.
    void listen();

    PortService& getPortService() { return *m_ports; }

    // Tells the listener once, at once or later, how it went: an ActionEvent with action 104, and as its parameter the
    // connection (code 1) or a ServerException (code 0; null unless started). An open connection to the same URL is
    // shared. If no listener is left when the connection is established, it is closed.
    void getConnect(const URL& url, ActionListener* listener);
    // Like getConnect, but never shares a connection, and does nothing unless started.
    void openConnect(const URL& url, ActionListener* listener);
    // The listener no longer waits for a connection to that URL.
    void clearCallBack(const ActionListener* listener, const URL& url);

    void addListener(ChangeListener* listener) { m_listeners.addListener(listener); }
    void removeListener(ChangeListener* listener) { m_listeners.removeListener(listener); }

    void change(engine::Object* source, int code) override;
    void connectHandle(const std::error_code& error, TcpConnect& connection) override;
    void onTimer(TimerEvent& event) override;

private:
    struct ConnectEntry {
        engine::Ref<TcpConnect> connection;
        std::vector<engine::Weak<ActionListener>> listeners;
    };

    bool listenOnce(); // false if nothing has arrived
    engine::Ref<TcpConnect> findOpen(const URL& url);
    void tell(ActionListener* listener, int code, engine::Ref<engine::Object> parameter);

    std::unique_ptr<boost::asio::io_context> m_service; // declared first, as it has to outlive the connections
    std::vector<engine::Ref<TcpConnect>> m_live;
    engine::Ref<PortService> m_ports = engine::make<PortService>();
    std::vector<ConnectEntry> m_connecting;
    ChangeListenerList m_listeners;
    bool m_running = false;
};

} // namespace client
