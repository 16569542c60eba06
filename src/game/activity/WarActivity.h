#pragma once

#include "common/PromotionKind.h"
#include "game/activity/ActivityRecord.h"
#include "game/activity/MilitaryMatchInfo.h"

// The points race: fights of several kinds bring points, points and places bring rewards. Its times are the server's.
class WarActivity : public ActivityRecord {
public:
    static constexpr int type = PromotionKind::PointsRace;
    static constexpr int eventRankings = 1643;
    static constexpr int eventPlaceTaken = 1644;
    static constexpr int eventStepTaken = 1645;
    static constexpr int eventScores = 1646;

    // What a later list leaves out stays.
    void bytesRead(client::IoBuffer* buffer) override;
    void tellTimes(EfficientPromotion& row) const override;
    bool hasClaim() const override;
    bool isStepWaiting() const;
    bool isPrizeWaiting(int ranking) const; // as far as that one has been asked for
    void bytesReadTheRankListDict(client::IoBuffer* buffer); // each takes the place of that type's
    void updateWithData(client::IoBuffer* buffer); // the player's points, and which steps they reach

    int getStartTime() const { return m_startTime; }
    int getEndTime() const { return m_endTime; } // of the fights. Rewards can be claimed until the activity's end.
    int getActivityEndTime() const { return m_activityEndTime; }
    const std::map<int, engine::Ref<MilitaryMatchInfo>>& getTheMilitaryMatchInfoDict() const { return m_matches; }

    // Null where there is none
    MilitaryMatchInfo* getOneMatchInfoWithMatchType(int matchType) const;
    MilitaryMatchRankList* getOneMilitaryMatchRankListWithType(int listType) const;
    MilitaryMatchRewardInfo* getOneRewardInfoWithMatchType_RewardType(int matchType, int rewardType) const;
    MilitaryMatchRewardInfo* getOneRewardInfoWithRanklistType_Rank(int listType, int rank) const;

private:
    int m_startTime = 0;
    int m_endTime = 0;
    int m_activityEndTime = 0;
    std::map<int, engine::Ref<MilitaryMatchInfo>> m_matches; // by type
    std::map<int, engine::Ref<MilitaryMatchRankList>> m_rankLists; // none until they have been asked for
};
