#pragma once

#include "client/ActionListener.h"
#include "client/ChangeListener.h"
#include "client/DataSender.h"
#include "client/TcpConnect.h"

namespace client {

// The way to one server: connects, connects again whenever the connection ends, and keeps one payload that is
// sent meanwhile. Its listener is told 104 when it is connected and 101 when a connection has ended.
class TcpConnectProducer : public engine::Object, public ChangeListener, public TimerListener, public DataSender, public ActionListener {
public:
    static constexpr int eventConnected = 104;

    // Begins to connect with the next pump, to "TCP://host:port".
    explicit TcpConnectProducer(const std::string& url);
    ~TcpConnectProducer() override;

    void setListener(ChangeListener* listener) { m_listener = listener; }
    const URL& getUrl() const { return m_url; }
    // Without a connection the payload waits for one, unless another already does. It isn't sent once it is
    // older than the age limit.
    void send(IoBuffer& payload) override;
    void setAgeLimit(int seconds) { m_ageLimit = seconds; }
    // Drops the connection for a fresh one.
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
    int m_heldSince = 0; // in seconds
    int m_ageLimit = 9;
    engine::Weak<ChangeListener> m_listener;
};

} // namespace client
