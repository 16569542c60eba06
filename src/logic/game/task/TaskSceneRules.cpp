/*
 * Turns the seconds that the server sends into the time from which TaskHandler::flush() costs
 * nothing.
 */
#include "game/task/TaskSceneRules.h"

#include "classLoad/ClassLoader.h"
#include "client/ClientHelpers.h"
#include "client/IoBuffer.h"

namespace {
Delegating<TaskSceneRules> taskSceneRules("TaskSceneRules");
}

void TaskSceneRules::bytesRead(client::IoBuffer& buffer) { m_iNextFlushTime = client::timeIn(buffer.readShort()); }
