/*
 * Holds the fixed texts and the list of sids of one mine together with the state of the digging
 * there. The list is filled through the reference that its getter returns, while startDigging and
 * stopDigging switch the state. The class runs no clock: when the end time passes, the mine still
 * counts as working until stopDigging is called.
 */
#pragma once

#include "parser/sample/Sample.h"

#include <string>
#include <vector>

// A mine that gives materials for super chips.
class OfficerMine : public engine::Copying<OfficerMine, Sample> {
public:
    const std::string& getName() const { return m_name; }
    void setName(std::string name) { m_name = std::move(name); }
    const std::string& getImageName() const { return m_imageName; }
    void setImageName(std::string imageName) { m_imageName = std::move(imageName); }
    const std::string& getDes() const { return m_des; }
    void setDes(std::string des) { m_des = std::move(des); }
    const std::string& getAnimaName() const { return m_animaName; }
    void setAnimaName(std::string animaName) { m_animaName = std::move(animaName); }
    std::vector<int>& getDropedSidArray() { return m_dropedSidArray; }
    bool getIsWorking() const { return m_isWorking; }
    void startDigging(int endTime)
    {
        m_isWorking = true;
        m_theEndTime = endTime;
    }
    // The end time keeps its old value here, so read it together with getIsWorking.
    void stopDigging() { m_isWorking = false; }
    int getTheEndTime() const { return m_theEndTime; }

private:
    std::string m_name;
    std::string m_imageName;
    std::string m_des;
    std::string m_animaName;
    std::vector<int> m_dropedSidArray;
    bool m_isWorking = false;
    int m_theEndTime = 0; // when the digging ends, by the server's clock
};
