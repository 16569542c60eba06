#include "client/ChangeQueue.h"

#include "client/ChangeListenerList.h"

#include <mutex>
#include <vector>

namespace client {

namespace {

struct ChangeMsg {
    engine::Ref<engine::Object> source; // keeps the source alive until the event has been fired
    int code;
};

struct Queue {
    std::mutex mutex;
    std::vector<ChangeMsg> messages;
};

Queue& queue()
{
    static auto* queue = new Queue; // never deleted, as worker threads may still post events while the process ends
    return *queue;
}

} // namespace

void addOneChangeMsg(engine::Object* source, int code)
{
    std::lock_guard lock(queue().mutex);
    queue().messages.push_back({ engine::Ref<engine::Object>(source), code });
}

void updateTheChangeMsgArray()
{
    std::vector<ChangeMsg> messages;
    {
        std::lock_guard lock(queue().mutex);
        messages.swap(queue().messages);
    }
    for (const ChangeMsg& message : messages)
        eventBus().change(message.source.get(), message.code);
}

} // namespace client
