#pragma once

#include "client/ActionListener.h"
#include "client/ChangeListener.h"
#include "client/DataSender.h"
#include "client/TcpConnect.h"

namespace client {

// Keeps a connection to one server: reconnects whenever the connection ends. The listener gets event 104 after each
// connect and 101 when a connection has ended.
class TcpConnectProducer : public engine::Object, public ChangeListener, public TimerListener, public DataSender, public ActionListener {
public:
    static constexpr int eventConnected = 104;

    // Starts connecting in the next frame. The URL looks like "TCP://host:port".
    explicit TcpConnectProducer(const std::string& url);
    ~TcpConnectProducer() override;

    void setListener(ChangeListener* listener) { m_listener = listener; }
    const URL& getUrl() const { return m_url; }
    bool isConnected() const { return m_connection && m_connection->isActive(); }
    // Without a connection, the payload is kept until there is one, unless another is kept already. A kept payload that
    // is older than the age limit counts as dropped.
    void send(IoBuffer& payload) override;
    void setAgeLimit(int seconds) { m_ageLimit = seconds; }
    // Drops the connection and opens a new one.
    void retry();

    void action(ActionEvent& event) override;
    void changeO(engine::Object* source, int code, engine::Object* connection) override;
    void onTimer(TimerEvent& event) override;

private:
    void connectAfter(int milliseconds);
    bool isHeldFresh() const;
    void tell(int code);

    URL m_url;
    engine::Ref<TcpConnect> m_connection;
    engine::Ref<IoBuffer> m_held;
    int m_heldSince = 0; // when m_held began to wait, in seconds since 1970
    int m_ageLimit = 9;
    engine::Weak<ChangeListener> m_listener;
};

} // namespace client
