#pragma once

#include "engine/base/Object.h"

#include <map>
#include <vector>

namespace client {
class IoBuffer;
}

// A step of the growth plan: the level that brings an award.
struct GrowUpActivtyLevelElement : engine::Object {
    GrowUpActivtyLevelElement(int requiredLevel, int awardBag)
        : level(requiredLevel)
        , awardSid(awardBag)
    {
    }
    int level;
    int awardSid;
};

// An award for everybody, once so many players have joined.
struct GrowUpActivtyNumElement : engine::Object {
    GrowUpActivtyNumElement(int buyers, int awardBag, int requiredLevel)
        : buyerCount(buyers)
        , awardSid(awardBag)
        , level(requiredLevel)
    {
    }
    int buyerCount;
    int awardSid;
    int level;
};

// The growth plan: gems for levels, for those who have joined.
class GrowUpActivity : public engine::Object {
public:
    // Tables of the data
    static inline std::vector<engine::Ref<GrowUpActivtyLevelElement>> growUpLevelArray;
    static inline std::vector<engine::Ref<GrowUpActivtyNumElement>> growUpNumArray;
    static inline int costGemToJoin = 0;

    void bytesRead(client::IoBuffer* buffer);
    // Whether the award of the level, or of so many players, has been taken.
    bool getLevelAwardFlag(int level) const { return isSet(m_levelAwards, level); }
    void setLevelAwardFlag(int level) { m_levelAwards[level] = true; }
    bool getNumAwardFlag(int count) const { return isSet(m_numAwards, count); }
    void setNumAwardFlag(int count) { m_numAwards[count] = true; }

    int getCurrentNum() const { return m_currentNum; }
    void setCurrentNum(int currentNum) { m_currentNum = currentNum; }
    bool getIsJoin() const { return m_isJoin; }
    void setIsJoin(bool isJoin) { m_isJoin = isJoin; }

private:
    static bool isSet(const std::map<int, bool>& flags, int key)
    {
        auto found = flags.find(key);
        return found != flags.end() && found->second;
    }

    std::map<int, bool> m_levelAwards;
    std::map<int, bool> m_numAwards;

    int m_currentNum = 0; // players of the server who have joined
    bool m_isJoin = false;
};
