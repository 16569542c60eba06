#pragma once

#include "common/PromotionKind.h"
#include "game/activity/ActivityRecord.h"

// Days on which nobody can attack. The list of what is on shows them before they begin.
class PeaceFlagActivity : public ActivityRecord {
public:
    static constexpr int type = PromotionKind::DaysOfPeace;
    void bytesRead(client::IoBuffer* buffer) override;
    void tellTimes(EfficientPromotion& row) const override;

    int getStartTime() const { return m_startTime; } // start and end are times of the server's clock
    int getEndTime() const { return m_endTime; }

private:
    int m_startTime = 0;
    int m_endTime = 0;
};
