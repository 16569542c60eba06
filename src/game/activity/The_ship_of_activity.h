#pragma once

#include "common/PromotionKind.h"
#include "game/activity/ActivityRecord.h"

// The giant ship that everybody fights. Until the activity's end, what that has brought can be claimed.
class The_ship_of_activity : public ActivityRecord {
public:
    static constexpr int type = PromotionKind::ShipOfWar;
    static constexpr int eventOver = 2746;
    static constexpr int eventChallenges = 2738; // changeO: how often the player can fight it, for which he has asked
    void bytesRead(client::IoBuffer* buffer) override;
    void tellTimes(EfficientPromotion& row) const override;
    void tellEnd() const override;
    bool hasClaim() const override;

    int getEndTime() const { return m_endTime; } // of the fights; both by the server's clock
    int getActivityEndTime() const { return m_activityEndTime; }

private:
    int m_endTime = 0;
    int m_activityEndTime = 0;
};
