#pragma once

// What the task screen keeps while it isn't open.
struct TaskSceneRules {
    static inline int m_iNextFlushTime = 0; // when the tasks can be renewed for nothing
};
