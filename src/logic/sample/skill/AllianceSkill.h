#pragma once

#include "sample/skill/Skill.h"

#include <vector>

// A skill of an alliance. Members raise its level by donations.
class AllianceSkill : public engine::Copying<AllianceSkill, Skill> {
public:
    void bytesRead(client::IoBuffer* buffer) override;
    int getExpRequire() const;
    void increase(int exp);

    int getExp() const { return m_exp; }
    void setExp(int exp) { m_exp = exp; }
    int getLevelLimit() const { return m_levelLimit; }
    void setLevelLimit(int levelLimit) { m_levelLimit = levelLimit; }
    std::vector<int>& getExpArray() { return m_expArray; }

private:
    int m_exp = 0; // gathered since the last level
    int m_levelLimit = 0;
    std::vector<int> m_expArray;
};
