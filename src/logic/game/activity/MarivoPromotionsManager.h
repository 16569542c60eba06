#pragma once

#include "common/ActivityTerms.h"
#include "common/PromotionKind.h"
#include "game/activity/ActivityRecord.h"
#include "game/activity/ActivityRules.h"
#include "sample/AwardObj.h"
#include "sample/activity/MarivoPoint.h"

// The player's progress on the route of the sailing era. The route's points have the sids 1 to 10, in their order. The list of
// what is on has no row for the route: its page is on the giant ship's screen, since both are on at the same time.
class MarivoPromotionsManager : public ActivityRecord, public MarivoPromotionsRules {
public:
    static constexpr int type = PromotionKind::SailingEra;
    using enum ChainStep::Step;
    static constexpr int eventState = 1656;
    static constexpr int eventAward = 1655; // fired with the rewards that the player has claimed
    static constexpr int eventToTheMap = 2835; // fired when the player leaves for the world map, where the point's task is done

    void bytesRead(client::IoBuffer* buffer) override;
    bool hasClaim() const override;

    int getEndTime() const { return m_endTime; }
    int getCurrentSid() const { return m_currentSid; }
    int getAwardState() const { return m_awardState; }
    const std::vector<AwardObj>& getAwardList() const { return m_awardList; } // the rewards of the current point

    // Creates a point by its number from 1; null past the route's end.
    static engine::Ref<MarivoPoint> createMarivoPoint(int number);
    // Opens the screen where the point's task is done.
    static void jumpTo(int number);

private:
    int m_endTime = 0;
    int m_currentSid = 1;
    int m_awardState = ToDo;
    std::vector<AwardObj> m_awardList;
};
