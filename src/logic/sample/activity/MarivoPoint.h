#pragma once

#include "sample/activity/Errand.h"

#include <string>

// A point on the route of the sailing era.
class MarivoPoint : public engine::Copying<MarivoPoint, Errand> {
public:
    const std::string& getTask() const { return m_task; }
    void setTask(std::string task) { m_task = std::move(task); }

private:
    std::string m_task;
};
