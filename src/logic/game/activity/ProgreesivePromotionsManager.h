#pragma once

#include "common/ActivityTerms.h"
#include "common/PromotionKind.h"
#include "game/activity/ActivityRecord.h"
#include "game/activity/ActivityRules.h"
#include "sample/activity/ProgreesivePoint.h"

// The player's progress on the way from harbour to harbour. All points before the current one are claimed, all points after it
// are still locked. Two points lie beside the way and have their own states.
class ProgreesivePromotionsManager : public ActivityRecord, public ProgreesivePromotionsRules {
public:
    static constexpr int type = PromotionKind::StepByStep;
    using State = ChainStep::Step;
    using enum ChainStep::Step;
    static constexpr int eventAward = 1654; // fired when the player has claimed the reward of one of the activity's points
    static constexpr int eventOver = 2496;

    void bytesRead(client::IoBuffer* buffer) override;
    void tellTimes(EfficientPromotion& row) const override;
    void tellEnd() const override;
    bool hasClaim() const override { return m_awardState == Done || m_loginState == Done || m_rechargeState == Done; }

    int getPromotionsTime() const { return m_promotionsTime; } // when the activity ends, by the server's clock
    const std::string& getActivityTime() const { return m_activityTime; } // the text that tells from when to when the activity is on
    int getCurrentSid() const { return m_currentSid; }

    // Creates a point from the static data, with the time that the server tells for points beside the way; null if the data has
    // no such point.
    engine::Ref<ProgreesivePoint> createProgreesivePoint(int sid) const;
    State stateOf(const ProgreesivePoint& point) const;

    // Opens the screen where the point's task is done, and tells the server that the player has gone there.
    void jumpTo(int sid) const;

private:
    State isFrontOrRearByCurrentProgreesivePoint(int sid) const;

    int m_promotionsTime = 0;
    std::string m_activityTime;
    std::string m_loginTimePoint;
    std::string m_rechargeTimePoint;
    int m_currentSid = 0;
    int m_awardState = NotYet;
    int m_loginState = NotYet;
    int m_rechargeState = NotYet;
};
