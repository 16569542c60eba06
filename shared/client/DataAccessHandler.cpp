#include "client/DataAccessHandler.h"

#include "client/DataSender.h"
#include "client/IoBuffer.h"
#include "engine/base/Log.h"

#include <limits>
#include <vector>

namespace client {

using engine::Ref;

int newMinusId()
{
    static int last = 0;
    last = last == std::numeric_limits<int>::min() ? -1 : last - 1;
    return last;
}

void DataAccessHandler::access(
    DataSender* sender, int serverPort, const IoBuffer* payload, DataAccessCallBack* callback, Ref<engine::Object> action, Timer* timer)
{
    int id = newMinusId();
    m_pending[id] = { callback, engine::make<ActionEvent>(ActionEvent::failed, std::move(action), nullptr) };

    IoBuffer request;
    request.writeShort(serverPort);
    request.writeShort(m_returnPort);
    request.writeInt(id);
    if (payload)
        request.write(payload->unread().data(), payload->length());
    if (sender)
        sender->send(request);
    else
        engine::logWarning("there is no connection for the request to server port %d: it will time out", serverPort);
    timer->add(TimerEvent::once(this, id, replyTimeout));
    requestStarted();
}

void DataAccessHandler::access(DataSender* sender, int serverPort, const IoBuffer* payload, DataAccessCallBack* callback, int action)
{
    access(sender, serverPort, payload, callback, engine::make<engine::Integer>(action));
}

// The request stays pending without its callback, so that requestEnded is still called after its reply or time-out.
void DataAccessHandler::clearCallBack(const DataAccessCallBack* callback)
{
    for (auto& [id, entry] : m_pending)
        if (entry.callback.get() == callback)
            entry.callback = nullptr;
}

void DataAccessHandler::giveUp()
{
    std::vector<int> ids; // callbacks may send new requests
    for (const auto& [id, entry] : m_pending)
        ids.push_back(id);
    for (int id : ids) {
        TimerEvent end = TimerEvent::once(this, id, 0);
        onTimer(end);
    }
}

void DataAccessHandler::finish(Entry entry, int code, Ref<engine::Object> result)
{
    if (!entry.callback)
        return;
    entry.event->code = code;
    entry.event->setParameter(std::move(result));
    entry.callback->action(*entry.event);
}

void DataAccessHandler::transmit(Connect&, IoBuffer& body)
{
    auto request = m_pending.extract(body.readInt());
    if (!request) // the request has already timed out
        return;
    int status = body.readUnsignedShort();
    if (status == ActionEvent::succeeded)
        finish(std::move(request.mapped()), ActionEvent::succeeded, &body);
    else
        finish(std::move(request.mapped()), ActionEvent::failed, engine::make<ServerException>(body.readUtf()));
    requestEnded();
}

void DataAccessHandler::onTimer(TimerEvent& event)
{
    auto request = m_pending.extract(event.id);
    if (!request)
        return;
    if (const auto* action = engine::as<engine::Integer>(request.mapped().event->action()))
        engine::logWarning("access timeout:%d", action->value);
    else
        engine::logWarning("access timeout");
    finish(std::move(request.mapped()), ActionEvent::failed, engine::make<ServerException>(ServerException::timeOut));
    requestEnded();
}

} // namespace client
