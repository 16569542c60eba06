/*
 * Holds one request at a time: access() stores the callback with an event prepared as failed, and
 * returnData() turns that event into a success and hands it over.
 */
#include "game/guide/GuideAccessHandle.h"

#include "client/IoBuffer.h"

using client::ActionEvent;
using engine::Ref;

void GuideAccessHandle::access(
    client::DataSender*, int, const client::IoBuffer*, client::DataAccessCallBack* callback, Ref<engine::Object> action, client::Timer*)
{
    m_callback = Ref<client::DataAccessCallBack>(callback);
    m_event = engine::make<ActionEvent>(ActionEvent::failed, std::move(action), nullptr);
}

void GuideAccessHandle::clearCallBack(const client::DataAccessCallBack* callback)
{
    if (m_callback.get() == callback)
        m_callback = nullptr;
}

void GuideAccessHandle::returnData(client::IoBuffer& buffer)
{
    // Both fields are emptied before the callback runs, so a request that it makes meanwhile is
    // kept for the next answer.
    Ref<client::DataAccessCallBack> callback = std::exchange(m_callback, nullptr);
    Ref<ActionEvent> event = std::exchange(m_event, nullptr);
    if (!callback)
        return;
    event->code = ActionEvent::succeeded;
    event->setParameter(Ref<engine::Object>(&buffer));
    callback->action(*event);
}
