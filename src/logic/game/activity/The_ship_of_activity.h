#pragma once

#include "common/PromotionKind.h"
#include "game/activity/ActivityRecord.h"

// The activity in which players fight the giant ships. After the fights, rewards can be claimed until the activity ends.
class The_ship_of_activity : public ActivityRecord {
public:
    static constexpr int type = PromotionKind::ShipOfWar;
    static constexpr int eventOver = 2746;
    // the server has sent the giant ship's state, so the ship's screen can open; fired by changeO
    static constexpr int eventChallenges = 2738;
    void bytesRead(client::IoBuffer* buffer) override;
    void tellTimes(EfficientPromotion& row) const override;
    void tellEnd() const override;
    bool hasClaim() const override;

    int getEndTime() const { return m_endTime; } // when the fights end, by the server's clock
    int getActivityEndTime() const { return m_activityEndTime; }

private:
    int m_endTime = 0;
    int m_activityEndTime = 0;
};
