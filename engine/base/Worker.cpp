/*
 * Runs queued tasks on one thread, in the order they were added; the mutex guards both the queue
 * and the stop flag.
 */
#include "engine/base/Worker.h"

namespace engine {

Worker::Worker()
    : m_thread([this] { run(); })
{
}

Worker::~Worker()
{
    {
        std::lock_guard lock(m_mutex);
        m_stopping = true;
    }
    m_wake.notify_one();
    m_thread.join();
}

void Worker::add(std::function<void()> task)
{
    {
        std::lock_guard lock(m_mutex);
        m_tasks.push_back(std::move(task));
    }
    m_wake.notify_one();
}

void Worker::run()
{
    std::unique_lock lock(m_mutex);
    while (true) {
        m_wake.wait(lock, [this] { return m_stopping || !m_tasks.empty(); });
        // Checked before the queue, so stopping drops the waiting tasks.
        if (m_stopping)
            return;
        auto task = std::move(m_tasks.front());
        m_tasks.pop_front();
        // Unlocked while the task runs, so that it can call add.
        lock.unlock();
        task();
        // Destroys the captured objects before locking again, since their destructors may call add
        // too.
        task = nullptr;
        lock.lock();
    }
}

} // namespace engine
