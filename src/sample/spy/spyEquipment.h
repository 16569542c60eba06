/*
 * A plain record of one piece of equipment: its texts, a level with its limit, and a list of
 * numbers by level for each of three values. The setters store what they get, so whoever fills it
 * keeps the level within the limit and the lists.
 */
#pragma once

#include "sample/Sample.h"

#include <string>
#include <vector>

// A piece of a spy's equipment.
class spyEquipment : public engine::Copying<spyEquipment, Sample> {
public:
    const std::string& getName() const { return m_name; }
    void setName(std::string name) { m_name = std::move(name); }
    const std::string& getImageName() const { return m_imageName; }
    void setImageName(std::string imageName) { m_imageName = std::move(imageName); }
    int getMaxLevel() const { return m_maxLevel; }
    void setMaxLevel(int maxLevel) { m_maxLevel = maxLevel; }
    int getLevel() const { return m_level; }
    void setLevel(int level) { m_level = level; }

    // By level, from 0
    std::vector<int>& getAttackLvArray() { return m_attackLvArray; }
    // There is no setter for the lists: they are filled through these references, which write
    // straight into this object.
    std::vector<int>& getHpLvArray() { return m_hpLvArray; }
    std::vector<int>& getSpeedLvArray() { return m_speedLvArray; }

private:
    std::string m_name;
    std::string m_imageName;
    int m_maxLevel = 0;
    int m_level = 0;
    std::vector<int> m_attackLvArray;
    std::vector<int> m_hpLvArray;
    std::vector<int> m_speedLvArray;
};
