#pragma once

#include "common/PromotionKind.h"
#include "game/activity/ActivityRecord.h"
#include "game/activity/ActivityRules.h"
#include "sample/activity/LevelQuestInfo.h"

// A lottery whose draws cost gems, and in which crosshairs jump from place to place on a chart
class LevelQuestActivity : public ActivityRecord, public LevelQuestActivityRules {
public:
    static constexpr int type = PromotionKind::CrosshairsOnChart;
    void bytesRead(client::IoBuffer* buffer) override;
    void tellTimes(EfficientPromotion& row) const override;

    static LevelQuestInfo* getOneLevelQuestInfoWithSid(int sid);
    // A random place for the next draw, other than the current one; null if there is no other
    LevelQuestInfo* getOneLevelQuestInfoAsNewTarget() const;

    int getCurrentLevelQuestSid() const { return m_currentSid; }
    void setCurrentLevelQuestSid(int sid) { m_currentSid = sid; }
    int getShippingChanceUsed() const { return m_drawsUsed; }
    void setShippingChanceUsed(int drawsUsed) { m_drawsUsed = drawsUsed; }
    int getMaxShippingChance() const { return m_mostDraws; }
    int getPriceForShipping() const { return m_price; }
    int getEndTime() const { return m_endTime; } // when the lottery ends, by the server's clock

private:
    int m_currentSid = 1;
    int m_drawsUsed = 0;
    int m_mostDraws = 0;
    int m_price = 0;
    int m_endTime = 0;
};
