#include "client/TcpConnectProducer.h"

#include "client/ActionEvent.h"
#include "client/Client.h"
#include "client/ClientHelpers.h"
#include "client/ConnectFactory.h"
#include "client/Timer.h"
#include "engine/base/Log.h"

namespace client {

namespace {

constexpr int retryTimer = 350;
constexpr int retryDelay = 3000;
// milliseconds; a connection that ends sooner counts as a failed attempt, and the next attempt waits
constexpr int shortestConnection = 1000;

} // namespace

TcpConnectProducer::TcpConnectProducer(const std::string& url)
    : m_url(url)
{
    getConnectFactory()->addListener(this);
    connectAfter(0); // connects in the next frame, when the caller has set the listener
}

TcpConnectProducer::~TcpConnectProducer()
{
    if (m_connection)
        m_connection->close();
}

void TcpConnectProducer::connectAfter(int milliseconds) { getTimer()->add(TimerEvent::once(this, retryTimer, milliseconds)); }

void TcpConnectProducer::onTimer(TimerEvent&)
{
    engine::logInfo("TcpConnectProducer::onTimer 创建连接");
    getConnectFactory()->getConnect(m_url, this);
}

bool TcpConnectProducer::isHeldFresh() const
{
    int age = currentTimeSeconds() - m_heldSince;
    return m_held && age >= 0 && age <= m_ageLimit; // the age is negative if the clock has gone back
}

void TcpConnectProducer::send(IoBuffer& payload)
{
    if (isConnected())
        return m_connection->send(payload);
    if (isHeldFresh())
        return;
    m_held = engine::make<IoBuffer>(payload);
    m_heldSince = currentTimeSeconds();
}

void TcpConnectProducer::retry()
{
    if (m_connection)
        m_connection->abandon();
}

void TcpConnectProducer::tell(int code)
{
    if (engine::Ref<ChangeListener> listener = m_listener.lock())
        listener->change(this, code);
}

void TcpConnectProducer::action(ActionEvent& event)
{
    if (event.actionId() != ConnectFactory::actionConnect)
        return;
    if (event.code == ActionEvent::failed)
        return connectAfter(retryDelay);
    m_connection = engine::as<TcpConnect>(event.parameter());
    engine::logInfo("连接成功:%d", event.code);
    bool isFresh = isHeldFresh();
    engine::Ref<IoBuffer> held = std::exchange(m_held, nullptr);
    // Tells the listener before the kept payload is sent: the server refuses everything until the listener has logged in.
    tell(eventConnected);
    if (held && isFresh && m_connection->isActive())
        m_connection->send(*held);
}

void TcpConnectProducer::changeO(engine::Object*, int code, engine::Object* connection)
{
    if (code != Connect::eventEnded)
        return;
    engine::logInfo("连接关闭");
    bool isOwn = m_connection && m_connection == connection;
    if (isOwn && elapsedMillis() - m_connection->getOpenTime() < shortestConnection) {
        connectAfter(retryDelay);
    } else if (isOwn) {
        engine::logInfo("TcpConnectProducer::changeO 创建连接");
        getConnectFactory()->getConnect(m_url, this);
    }
    tell(Connect::eventEnded);
}

} // namespace client
