/*
 * Describes a piece of a spy's equipment: the table gives its names, top level and lists of
 * values, and the buffer gives its level. Rank and values are worked out from the level at each
 * call, so setLevel is enough to update them.
 */
#pragma once

#include "common/SpyTerms.h"
#include "parser/sample/Sample.h"

#include <string>
#include <vector>

class spyEquipment : public engine::Copying<spyEquipment, Sample> {
public:
    // Null for a piece that this client doesn't know.
    static engine::Ref<spyEquipment> bytesReadspyEquipment(client::IoBuffer* buffer);

    int getRank() const; // the rank that the piece's colour shows, from 1
    int getValue(SpyStat stat) const { return getValue(stat, m_level); }
    // Gives 0 at the top level, which means that there is no next value, not that the piece loses
    // its strength.
    int getNextValue(SpyStat stat) const { return m_level < m_maxLevel ? getValue(stat, m_level + 1) : 0; }

    const std::string& getName() const { return m_name; }
    void setName(std::string name) { m_name = std::move(name); }
    const std::string& getImageName() const { return m_imageName; }
    void setImageName(std::string imageName) { m_imageName = std::move(imageName); }
    int getMaxLevel() const { return m_maxLevel; }
    void setMaxLevel(int maxLevel) { m_maxLevel = maxLevel; }
    int getLevel() const { return m_level; }
    void setLevel(int level) { m_level = level; }

    // Each list has an entry for each level, from 0.
    std::vector<int>& getAttackLvArray() { return m_attackLvArray; }
    std::vector<int>& getHpLvArray() { return m_hpLvArray; }
    std::vector<int>& getSpeedLvArray() { return m_speedLvArray; }

private:
    // Private, so that callers can ask only for the current or the next level.
    int getValue(SpyStat stat, int level) const;

    std::string m_name;
    std::string m_imageName;
    int m_maxLevel = 0;
    int m_level = 0;
    std::vector<int> m_attackLvArray;
    std::vector<int> m_hpLvArray;
    std::vector<int> m_speedLvArray;
};
