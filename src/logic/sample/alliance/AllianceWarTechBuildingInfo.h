#pragma once

#include "parser/sample/Sample.h"

#include <string>
#include <vector>

// A building that an alliance builds for its wars.
class AllianceWarTechBuildingInfo : public engine::Copying<AllianceWarTechBuildingInfo, Sample> {
public:
    const std::string& getName() const { return m_name; }
    void setName(std::string name) { m_name = std::move(name); }
    const std::string& getImageName() const { return m_imageName; }
    void setImageName(std::string imageName) { m_imageName = std::move(imageName); }
    const std::string& getIconName() const { return m_iconName; }
    void setIconName(std::string iconName) { m_iconName = std::move(iconName); }
    const std::string& getIntroduction() const { return m_introduction; }
    void setIntroduction(std::string introduction) { m_introduction = std::move(introduction); }
    std::vector<int>& getTechPointRequiredForLevelUpArray() { return m_techPointRequiredForLevelUpArray; }

    void bytesRead(client::IoBuffer* buffer) override; // reads the record but for the sid, which has been read already
    int getLevel() const { return m_level; }
    void setLevel(int level); // also looks up the points that the next level takes
    int getTechPointsOnBuilding() const { return m_techPointsOnBuilding; }
    int getTechPointsForCurLevel() const { return m_techPointsForCurLevel; }

private:
    std::string m_name;
    std::string m_imageName;
    std::string m_iconName;
    std::string m_introduction;
    std::vector<int> m_techPointRequiredForLevelUpArray; // how many points each next level takes, from level 0
    int m_level = 0;
    int m_techPointsOnBuilding = 0;
    int m_techPointsForCurLevel = 100;
};
