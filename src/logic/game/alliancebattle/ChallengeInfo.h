#pragma once

#include "engine/base/Object.h"

#include <string>

// Whether anybody has fought in a stage of the alliance's challenge, and who has beaten it.
class ChallengeInfo : public engine::Object {
public:
    explicit ChallengeInfo(int sequenceNum)
        : m_sequenceNum(sequenceNum)
    {
    }

    int getSequenceNum() const { return m_sequenceNum; } // the stage's sid
    bool getHaveHurt() const { return m_haveHurt; } // whether somebody has fought in the stage
    void setHaveHurt(bool haveHurt) { m_haveHurt = haveHurt; }
    bool getHaveKiller() const { return !m_killerName.empty(); }
    const std::string& getKillerName() const { return m_killerName; }
    void setKillerName(std::string name) { m_killerName = std::move(name); }

private:
    int m_sequenceNum;
    bool m_haveHurt = false;
    std::string m_killerName;
};
