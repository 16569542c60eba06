#include "client/ConnectFactory.h"

#include "client/ActionEvent.h"
#include "client/ClientHelpers.h"
#include "client/IoBuffer.h"
#include "client/Timer.h"
#include "engine/base/Log.h"

#include <boost/asio/io_context.hpp>

namespace client {

using engine::Ref;

namespace {

constexpr int pingServerPort = 1;
constexpr int pingReturnPort = 2;

} // namespace

ConnectFactory::ConnectFactory()
    : m_service(std::make_unique<boost::asio::io_context>())
{
    getTimer()->add(TimerEvent(this, 0, nullptr, pingInterval));
}

ConnectFactory::~ConnectFactory()
{
    for (const auto& connection : m_live)
        connection->close();
}

// Reads several times a frame: otherwise a reply that waits behind many pushes could time out.
void ConnectFactory::listen()
{
    constexpr int mostReads = 64; // a limit, so that a server that never stops sending can't hold up the frame
    for (int reads = 0; reads < mostReads && listenOnce(); ++reads) { }
}

bool ConnectFactory::listenOnce()
{
    m_service->restart();
    const bool hasHeard = m_service->poll() > 0;
    for (std::size_t i = 0; i < m_live.size(); ++i) { // an index, since handlers may open connections meanwhile
        Ref<TcpConnect> connection = m_live[i];
        connection->dataHandle(*m_ports);
    }
    return hasHeard;
}

Ref<TcpConnect> ConnectFactory::findOpen(const URL& url)
{
    for (const auto& connection : m_live)
        if (connection->isActive() && connection->getUrl().equals(url))
            return connection;
    return nullptr;
}

void ConnectFactory::getConnect(const URL& url, ActionListener* listener)
{
    if (!m_running) {
        engine::logWarning("%s isn't connected: connections are off until client::init()", url.getUrl().c_str());
        return tell(listener, ActionEvent::failed, nullptr);
    }
    if (Ref<TcpConnect> connection = findOpen(url))
        return tell(listener, ActionEvent::connected, connection);
    for (auto& entry : m_connecting) {
        if (!entry.connection->getUrl().equals(url))
            continue;
        if (std::find(entry.listeners.begin(), entry.listeners.end(), listener) == entry.listeners.end())
            entry.listeners.emplace_back(listener);
        return;
    }
    openConnect(url, listener);
}

void ConnectFactory::openConnect(const URL& url, ActionListener* listener)
{
    if (!m_running)
        return;
    auto connection = engine::make<TcpConnect>(*m_service, this);
    m_connecting.push_back({ connection, { listener } });
    connection->open(url);
}

void ConnectFactory::clearCallBack(const ActionListener* listener, const URL& url)
{
    for (auto& entry : m_connecting)
        if (entry.connection->getUrl().equals(url))
            std::erase(entry.listeners, listener);
}

void ConnectFactory::tell(ActionListener* listener, int code, Ref<engine::Object> parameter)
{
    auto event = engine::make<ActionEvent>(code, engine::make<engine::Integer>(actionConnect), std::move(parameter));
    listener->action(*event);
}

void ConnectFactory::connectHandle(const std::error_code& error, TcpConnect& connection)
{
    auto found = std::find_if(m_connecting.begin(), m_connecting.end(), [&](const auto& entry) { return entry.connection == &connection; });
    if (found == m_connecting.end())
        return connection.close();
    ConnectEntry entry = std::move(*found);
    m_connecting.erase(found);
    std::erase_if(entry.listeners, [](const auto& waiting) { return !waiting; });
    if (entry.listeners.empty())
        return connection.close();
    engine::logInfo("连接状态:%s", error.message().c_str());

    Ref<engine::Object> result = entry.connection;
    if (error) {
        result = engine::make<ServerException>(error == std::errc::timed_out ? "connect time out" : "connect server error");
        connection.close();
    } else {
        connection.open();
        connection.addListener(this);
        m_live.push_back(entry.connection);
    }
    for (const auto& waiting : entry.listeners)
        if (Ref<ActionListener> listener = waiting.lock())
            tell(listener.get(), error ? ActionEvent::failed : ActionEvent::connected, result);
    connection.next();
}

void ConnectFactory::change(engine::Object* source, int code)
{
    Ref<TcpConnect> connection(engine::as<TcpConnect>(source));
    if (code != Connect::eventEnded || !connection)
        return;
    engine::logInfo("connectFactory close connect");
    std::erase(m_live, connection);
    m_listeners.changeO(this, Connect::eventEnded, connection.get());
}

void ConnectFactory::onTimer(TimerEvent&)
{
    std::int64_t now = elapsedMillis();
    int code = ServerRandom().randomInt();
    IoBuffer ping;
    ping.writeShort(pingServerPort);
    ping.writeShort(pingReturnPort);
    ping.writeInt(code);
    for (const auto& connection : m_live) { // abandon() doesn't change m_live: a closed connection is removed in the next poll
        if (now - connection->getActiveTime() > longestSilence)
            connection->abandon();
        if (!connection->isActive())
            continue;
        connection->setPingCodeTime(code, now);
        connection->send(ping);
    }
}

} // namespace client
