#pragma once

#include "game/activity/MilitaryMatchCompetitorInfo.h"
#include "game/activity/MilitaryMatchRewardInfo.h"

#include <map>
#include <vector>

// A ranking of the points race, and the rewards for its places
class MilitaryMatchRankList : public engine::Object {
public:
    enum Type { Players, Alliances };
    using Steps = std::map<int, engine::Ref<MilitaryMatchRewardInfo>>; // rewards of the points race, by their numbers from 0

    static Steps readSteps(client::IoBuffer& buffer, int count);

    void bytesRead(client::IoBuffer* buffer);

    int getType() const { return m_type; }
    const Steps& getTheRewardInfoDict() const { return m_steps; }
    MilitaryMatchRewardInfo* getOneRewardInfoWithRank(int rank) const; // null if the rank brings no reward
    const std::vector<engine::Ref<MilitaryMatchCompetitorInfo>>& getTheCompetitorsInfoArray() const { return m_competitors; }
    // The player's own place, or that of his alliance; null if the ranking doesn't list it
    MilitaryMatchCompetitorInfo* getSelfCompetitorInfo() const;

private:
    int m_type = Players;
    Steps m_steps;
    std::vector<engine::Ref<MilitaryMatchCompetitorInfo>> m_competitors;
};
