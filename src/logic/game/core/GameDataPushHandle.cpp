/*
 * Turns eventPushWanted into requests for news. change() only sets a flag, so several events
 * before the next timer call cost one request; onTimer() does the sending.
 */
#include "game/core/GameDataPushHandle.h"

#include "client/ClientHelpers.h"
#include "client/IoBuffer.h"
#include "client/TcpConnectProducer.h"
#include "client/Timer.h"
#include "common/Requests.h"
#include "common/ServerPort.h"
#include "game/core/Global.h"

namespace {

constexpr int repetitionDelay = 2000;

} // namespace

void GameDataPushHandle::start() { client::getTimer()->add(client::TimerEvent(this, 0, nullptr, 1)); }

void GameDataPushHandle::change(engine::Object*, int code)
{
    if (code == eventPushWanted)
        m_isWanted = true;
}

bool GameDataPushHandle::send()
{
    if (!Global::isConnected())
        return false;
    client::IoBuffer request;
    request.writeShort(ServerPort::news);
    request.writeByte(NewsRequest::GetNews);
    Global::connect->send(request);
    return true;
}

void GameDataPushHandle::onTimer(client::TimerEvent& event)
{
    // If there is no connection the flag stays set, and the next timer call tries again.
    if (m_isWanted && send()) {
        m_isWanted = false;
        m_lastSent = client::currentTimeMillis();
    }
    // A request sent at 10000 ms is repeated from 12000 ms on. Another event in between moves this
    // time back. The repetition is tried just once, whether or not it can be sent.
    if (m_lastSent != 0 && event.getCurrentTime() - m_lastSent >= repetitionDelay) {
        send();
        m_lastSent = 0;
    }
}
