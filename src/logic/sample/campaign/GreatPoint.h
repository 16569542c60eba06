#pragma once

#include "parser/sample/Sample.h"

#include <array>
#include <string>
#include <vector>

// A point of the great channel.
class GreatPoint : public engine::Copying<GreatPoint, Sample> {
public:
    // The troops of the enemy's fleet with this number, 0 to 2; null for any other number.
    std::vector<int>* getTroopArray(int fleet) { return fleet < 0 || fleet > 2 ? nullptr : &m_troops[static_cast<std::size_t>(fleet)]; }

    int getLevelLimit() const { return m_levelLimit; }
    void setLevelLimit(int levelLimit) { m_levelLimit = levelLimit; }
    const std::string& getStyle() const { return m_style; }
    void setStyle(std::string style) { m_style = std::move(style); }
    int getChapter() const { return m_chapter; }
    void setChapter(int chapter) { m_chapter = chapter; }
    const std::string& getDescription() const { return m_description; }
    void setDescription(std::string description) { m_description = std::move(description); }
    const std::string& getName() const { return m_name; }
    void setName(std::string name) { m_name = std::move(name); }
    int getGroup() const { return m_group; }
    void setGroup(int group) { m_group = group; }
    int getAwardSid() const { return m_awardSid; }
    void setAwardSid(int awardSid) { m_awardSid = awardSid; }
    std::vector<int>& getMilitaryArray() { return m_militaryArray; }
    std::vector<int>& getGreatTaskArray() { return m_greatTaskArray; }

private:
    std::array<std::vector<int>, 3> m_troops;

    int m_levelLimit = 0;
    std::string m_style; // name of the point's picture
    int m_chapter = 0;
    std::string m_description;
    std::string m_name;
    int m_group = 0; // how many enemy fleets defend the point
    int m_awardSid = 0;
    std::vector<int> m_militaryArray;
    std::vector<int> m_greatTaskArray;
};
