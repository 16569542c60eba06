#pragma once

#include "sample/task/Task.h"

#include <string>

// A daily task that gives activity points.
class ActivationTask : public engine::Copying<ActivationTask, Task> {
public:
    static engine::Ref<ActivationTask> bytesReadActivationTask(client::IoBuffer* buffer);

    const std::string& getActivationTaskName() const { return m_activationTaskName; }
    void setActivationTaskName(std::string activationTaskName) { m_activationTaskName = std::move(activationTaskName); }
    int getActivationTaskValue() const { return m_activationTaskValue; }
    void setActivationTaskValue(int activationTaskValue) { m_activationTaskValue = activationTaskValue; }
    int getActivationTaskTotal() const { return m_activationTaskTotal; }
    void setActivationTaskTotal(int activationTaskTotal) { m_activationTaskTotal = activationTaskTotal; }
    int getActivationTaskNumber() const { return m_activationTaskNumber; }
    void setActivationTaskNumber(int activationTaskNumber) { m_activationTaskNumber = activationTaskNumber; }
    int getActivationTaskFlag() const { return m_activationTaskFlag; }
    void setActivationTaskFlag(int activationTaskFlag) { m_activationTaskFlag = activationTaskFlag; }
    bool getActivationTaskFinish() const { return m_activationTaskFinish; }
    void setActivationTaskFinish(bool activationTaskFinish) { m_activationTaskFinish = activationTaskFinish; }

private:
    std::string m_activationTaskName;
    int m_activationTaskValue = 0; // how many activity points the task gives
    int m_activationTaskTotal = 0; // how often the player has to do the task
    int m_activationTaskNumber = 0; // how often the player has done the task today
    int m_activationTaskFlag = 0; // which screen the task's button opens
    bool m_activationTaskFinish = false;
};
