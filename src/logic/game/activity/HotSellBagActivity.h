#pragma once

#include "common/PromotionKind.h"
#include "game/activity/ActivityRecord.h"

// Cheap bags are on sale for a while. Their screen asks the server which ones.
class HotSellBagActivity : public ActivityRecord {
public:
    static constexpr int type = PromotionKind::FullSacks;
    void bytesRead(client::IoBuffer* buffer) override;
    void tellTimes(EfficientPromotion& row) const override;

    int getEndTime() const { return m_endTime; } // when the activity ends, by the server's clock

private:
    int m_endTime = 0;
};
