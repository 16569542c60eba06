#pragma once

#include "parser/sample/Sample.h"

#include <string>

// Something that an activity asks the player to do. Its name and its description are keys of texts.
class Errand : public Sample {
public:
    const std::string& getTimePoint() const { return m_timePoint; }
    void setTimePoint(std::string timePoint) { m_timePoint = std::move(timePoint); }
    const std::string& getName() const { return m_name; }
    void setName(std::string name) { m_name = std::move(name); }
    const std::string& getDes() const { return m_des; }
    void setDes(std::string des) { m_des = std::move(des); }
    int getJumpType() const { return m_jumpType; } // the number of the screen that the errand's button opens
    void setJumpType(int jumpType) { m_jumpType = jumpType; }

private:
    std::string m_timePoint;
    std::string m_name;
    std::string m_des;
    int m_jumpType = 0;
};
