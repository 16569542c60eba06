#pragma once

#include "game/activity/MilitaryMatchCompetitorInfo.h"
#include "game/activity/MilitaryMatchRewardInfo.h"

#include <map>
#include <vector>

// A ranking of the points race, and what its places bring
class MilitaryMatchRankList : public engine::Object {
public:
    enum Type { Players, Alliances };
    using Steps = std::map<int, engine::Ref<MilitaryMatchRewardInfo>>; // by their reward type

    static Steps readSteps(client::IoBuffer& buffer, int count);

    void bytesRead(client::IoBuffer* buffer);

    int getType() const { return m_type; }
    const Steps& getTheRewardInfoDict() const { return m_steps; }
    MilitaryMatchRewardInfo* getOneRewardInfoWithRank(int rank) const; // null where the place brings nothing
    const std::vector<engine::Ref<MilitaryMatchCompetitorInfo>>& getTheCompetitorsInfoArray() const { return m_competitors; }
    // The player, or his alliance; null while it has no place.
    MilitaryMatchCompetitorInfo* getSelfCompetitorInfo() const;

private:
    int m_type = Players;
    Steps m_steps;
    std::vector<engine::Ref<MilitaryMatchCompetitorInfo>> m_competitors;
};
