#pragma once

#include "sample/role/PlayerPart.h"

// What the task screen keeps while it isn't open.
class TaskSceneRules : public PlayerPart {
public:
    static TaskSceneRules& instance() { return ofPlayer<TaskSceneRules>(); }
    void bytesRead(client::IoBuffer& buffer) override;

    int m_iNextFlushTime = 0; // when the tasks can be renewed for nothing
};
