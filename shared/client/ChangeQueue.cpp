#include "client/ChangeQueue.h"

#include "client/ChangeListener.h"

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
    ChangeListener* receiver = nullptr;
};

Queue& queue()
{
    static auto* queue = new Queue; // never deleted, as worker threads may still post events while the process ends
    return *queue;
}

} // namespace

void setChangeReceiver(ChangeListener* receiver) { queue().receiver = receiver; }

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
    if (queue().receiver)
        for (const ChangeMsg& message : messages)
            queue().receiver->change(message.source.get(), message.code);
}

} // namespace client
