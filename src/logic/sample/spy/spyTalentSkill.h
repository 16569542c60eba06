/*
 * Holds the texts, quality and unlock rank of one talent as a plain record; the setters store what
 * they get without checking it.
 */
#pragma once

#include "parser/sample/Sample.h"

#include <string>

class spyTalentSkill : public engine::Copying<spyTalentSkill, Sample> {
public:
    const std::string& getName() const { return m_name; }
    void setName(std::string name) { m_name = std::move(name); }
    const std::string& getDes() const { return m_des; }
    void setDes(std::string des) { m_des = std::move(des); }
    int getQuality() const { return m_quality; }
    void setQuality(int quality) { m_quality = quality; }
    int getUnlockRank() const { return m_unlockRank; }
    void setUnlockRank(int unlockRank) { m_unlockRank = unlockRank; }

private:
    std::string m_name;
    std::string m_des;
    int m_quality = 0;
    /* the spy's rank that unlocks the talent; 0 until it is set */
    int m_unlockRank = 0;
};
