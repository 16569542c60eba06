#pragma once

#include "sample/task/Task.h"

#include <vector>

// A set of tasks, of which one at a time can be in progress.
class CombinationTask : public Task {
public:
    CombinationTask() = default;
    CombinationTask(const CombinationTask& other)
        : Task(other)
    {
    }
    engine::Ref<engine::Object> copyWithZone(engine::Object*) const override { return engine::make<CombinationTask>(*this); }
    void bytesRead(client::IoBuffer* buffer) override;
    void listen() override;

    int getCurrentTask() const { return m_currentTask; }
    void setCurrentTask(int currentTask) { m_currentTask = currentTask; }
    std::vector<engine::Ref<Task>>& getTasks() { return m_tasks; }

private:
    int m_currentTask = 0; // the sid of the task in progress; 0: none
    std::vector<engine::Ref<Task>> m_tasks;
};
