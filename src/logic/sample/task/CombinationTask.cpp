/*
 * Reads a set of tasks after the set's own task data, and passes listen() on to each of them.
 */
#include "sample/task/CombinationTask.h"

#include "client/IoBuffer.h"

using namespace engine;

void CombinationTask::bytesRead(client::IoBuffer* buffer)
{
    Task::bytesRead(buffer);
    m_currentTask = buffer->readUnsignedShort();
    m_tasks.clear();
    for (int i = buffer->limitCount(buffer->readUnsignedByte(), 3); i > 0 && !buffer->hasFailed(); --i)
        if (Ref<Task> task = bytesReadTask(buffer))
            m_tasks.push_back(std::move(task));
}

void CombinationTask::listen()
{
    for (const Ref<Task>& task : m_tasks)
        task->listen();
}
