#pragma once

#include "common/PromotionKind.h"
#include "game/activity/ActivityRecord.h"
#include "game/activity/ActivityRules.h"
#include "sample/AwardObj.h"
#include "sample/activity/MarivoPoint.h"

// How far the player has come on the route of the sailing era. Its points have the sids 1 to 10, in their order. It has no
// row in the list of what is on, but a page beside the giant ship, which is on at the same time.
class MarivoPromotionsManager : public ActivityRecord, public MarivoPromotionsRules {
public:
    static constexpr int type = PromotionKind::SailingEra;
    enum AwardState { ToDo = 1, Done, Claimed };
    static constexpr int eventState = 1656;
    static constexpr int eventAward = 1655; // with the rewards
    static constexpr int eventToTheMap = 2835; // the player leaves for the world map

    void bytesRead(client::IoBuffer* buffer) override;
    bool hasClaim() const override;

    int getEndTime() const { return m_endTime; }
    int getCurrentSid() const { return m_currentSid; }
    int getAwardState() const { return m_awardState; }
    const std::vector<AwardObj>& getAwardList() const { return m_awardList; } // for the current point

    // From 1; null behind the route's end
    static engine::Ref<MarivoPoint> createMarivoPoint(int number);
    // To where the point's task is done
    static void jumpTo(int number);

private:
    int m_endTime = 0;
    int m_currentSid = 1;
    int m_awardState = ToDo;
    std::vector<AwardObj> m_awardList;
};
