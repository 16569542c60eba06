/*
 * Creates a daily task from its sid and adds the player's progress from the same record.
 */
#include "sample/task/ActivationTask.h"

#include "client/IoBuffer.h"
#include "engine/base/Log.h"
#include "sample/Factories.h"

using namespace engine;

Ref<ActivationTask> ActivationTask::bytesReadActivationTask(client::IoBuffer* buffer)
{
    // The whole record is read before the sid is looked up, so an unknown task doesn't shift what
    // follows.
    int sid = buffer->readUnsignedShort();
    int number = buffer->readUnsignedByte();
    bool finish = buffer->readBoolean();
    Ref<ActivationTask> task = TaskFactory::instance()->create<ActivationTask>(sid);
    if (!check(task, "bad Task sid,the sample is NULL!"))
        return nullptr;
    task->m_activationTaskNumber = number;
    task->m_activationTaskFinish = finish;
    return task;
}
