#include "engine/base/MainThread.h"

#include <mutex>
#include <utility>
#include <vector>

namespace engine {

namespace {

struct Queue {
    std::mutex mutex;
    std::vector<std::function<void()>> calls;
};

Queue& queue()
{
    static auto* queue = new Queue; // never deleted, since workers may still use it while the process ends
    return *queue;
}

} // namespace

void runOnMainThread(std::function<void()> function)
{
    std::lock_guard lock(queue().mutex);
    queue().calls.push_back(std::move(function));
}

void runHandedOverCalls()
{
    std::vector<std::function<void()>> calls;
    {
        std::lock_guard lock(queue().mutex);
        calls.swap(queue().calls);
    }
    for (auto& call : calls)
        call();
}

} // namespace engine
