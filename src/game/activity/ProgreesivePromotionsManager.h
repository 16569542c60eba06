#pragma once

#include "common/PromotionKind.h"
#include "game/activity/ActivityRecord.h"
#include "game/activity/ActivityRules.h"
#include "sample/activity/ProgreesivePoint.h"

// How far the player has come on the way from harbour to harbour. What lies before the current point is done, what lies behind
// it has yet to be reached. Two points lie beside the way, with states of their own.
class ProgreesivePromotionsManager : public ActivityRecord, public ProgreesivePromotionsRules {
public:
    static constexpr int type = PromotionKind::StepByStep;
    enum State : int { NotYet, ToDo, Done, Claimed };
    static constexpr int eventAward = 1654; // one was claimed
    static constexpr int eventOver = 2496;

    void bytesRead(client::IoBuffer* buffer) override;
    void tellTimes(EfficientPromotion& row) const override;
    void tellEnd() const override;
    bool hasClaim() const override { return m_awardState == Done || m_loginState == Done || m_rechargeState == Done; }

    int getPromotionsTime() const { return m_promotionsTime; } // its end, by the server's clock
    const std::string& getActivityTime() const { return m_activityTime; } // from when to when, in words
    int getCurrentSid() const { return m_currentSid; }

    // Null where the data has none. Points beside the way have the time that the server tells.
    engine::Ref<ProgreesivePoint> createProgreesivePoint(int sid) const;
    State stateOf(const ProgreesivePoint& point) const;

    // To where the point's task is done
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
