#pragma once

#include "engine/base/Object.h"

#include <map>
#include <vector>

namespace client {
class IoBuffer;
}

// A reward of the growth plan: the level that the player has to reach, and the bag that he gets for it
struct GrowUpActivtyLevelElement : engine::Object {
    GrowUpActivtyLevelElement(int requiredLevel, int awardBag)
        : level(requiredLevel)
        , awardSid(awardBag)
    {
    }
    int level;
    int awardSid;
};

// A reward for all players from a certain level on, once enough players have joined the growth plan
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

// The growth plan: a player who has joined gets rewards for his levels.
class GrowUpActivity : public engine::Object {
public:
    // Tables of the static data
    static inline std::vector<engine::Ref<GrowUpActivtyLevelElement>> growUpLevelArray;
    static inline std::vector<engine::Ref<GrowUpActivtyNumElement>> growUpNumArray;
    static inline int costGemToJoin = 0;

    void bytesRead(client::IoBuffer* buffer);
    // Whether the player has taken the reward for this level.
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

    int m_currentNum = 0; // number of the server's players who have joined the growth plan
    bool m_isJoin = false;
};
