/*
 * Holds the texts and the jump type of one route point as plain values. Nothing is checked or
 * interpreted here, so the time point stays the text that was set.
 */
#pragma once

#include "sample/Sample.h"

#include <string>

// A point on the route of the sailing era.
class MarivoPoint : public engine::Copying<MarivoPoint, Sample> {
public:
    // Refers to the member itself, so it shows a later setTimePoint and ends with the point.
    const std::string& getTimePoint() const { return m_timePoint; }
    // Taken by value and moved in, so a temporary string isn't copied.
    void setTimePoint(std::string timePoint) { m_timePoint = std::move(timePoint); }
    const std::string& getName() const { return m_name; }
    void setName(std::string name) { m_name = std::move(name); }
    const std::string& getDes() const { return m_des; }
    void setDes(std::string des) { m_des = std::move(des); }
    const std::string& getTask() const { return m_task; }
    void setTask(std::string task) { m_task = std::move(task); }
    int getJumpType() const { return m_jumpType; }
    void setJumpType(int jumpType) { m_jumpType = jumpType; }

private:
    std::string m_timePoint;
    std::string m_name;
    std::string m_des;
    std::string m_task;
    int m_jumpType = 0; // where its task is done
};
