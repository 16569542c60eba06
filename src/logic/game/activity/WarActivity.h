#pragma once

#include "common/PromotionKind.h"
#include "game/activity/ActivityRecord.h"
#include "game/activity/MilitaryMatchInfo.h"

// The points race: several kinds of fights bring points, and points and ranks bring rewards. All times are those of the
// server's clock.
class WarActivity : public ActivityRecord {
public:
    static constexpr int type = PromotionKind::PointsRace;
    static constexpr int eventRankings = 1643;
    static constexpr int eventPlaceTaken = 1644;
    static constexpr int eventStepTaken = 1645;
    static constexpr int eventScores = 1646;

    // Reads the race; keeps the kinds of fights that weren't sent.
    void bytesRead(client::IoBuffer* buffer) override;
    void tellTimes(EfficientPromotion& row) const override;
    bool hasClaim() const override;
    bool isStepWaiting() const;
    bool isPrizeWaiting(int ranking) const; // false if the game hasn't asked for that ranking yet
    void bytesReadTheRankListDict(client::IoBuffer* buffer); // replaces the rankings that the server sends
    void updateWithData(client::IoBuffer* buffer); // reads the player's points, and which steps he has reached with them

    int getStartTime() const { return m_startTime; }
    int getEndTime() const { return m_endTime; } // when the fights end; rewards can be claimed until getActivityEndTime()
    int getActivityEndTime() const { return m_activityEndTime; }
    const std::map<int, engine::Ref<MilitaryMatchInfo>>& getTheMilitaryMatchInfoDict() const { return m_matches; }

    // The `getOne…` functions return null if the race has no such match, ranking or reward.
    MilitaryMatchInfo* getOneMatchInfoWithMatchType(int matchType) const;
    MilitaryMatchRankList* getOneMilitaryMatchRankListWithType(int listType) const;
    MilitaryMatchRewardInfo* getOneRewardInfoWithMatchType_RewardType(int matchType, int rewardType) const;
    MilitaryMatchRewardInfo* getOneRewardInfoWithRanklistType_Rank(int listType, int rank) const;

private:
    int m_startTime = 0;
    int m_endTime = 0;
    int m_activityEndTime = 0;
    std::map<int, engine::Ref<MilitaryMatchInfo>> m_matches; // the kinds of fights, by match type
    std::map<int, engine::Ref<MilitaryMatchRankList>> m_rankLists; // the rankings that the game has asked for, by type
};
