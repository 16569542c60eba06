#pragma once

#include "common/PromotionKind.h"
#include "game/activity/ActivityRecord.h"
#include "game/activity/LotteryROA_Manager.h"

// A lottery that is on for everybody. A player can also have a lottery of his own.
class LotteryActivity : public ActivityRecord {
public:
    static constexpr int type = PromotionKind::QuickWheel;
    static constexpr int eventOver = 2959;

    void bytesRead(client::IoBuffer* buffer) override { m_lottery->bytesRead(*buffer); }
    void tellTimes(EfficientPromotion& row) const override;
    void tellEnd() const override;

    // The activity's lottery or the player's own; null if it isn't on
    static LotteryROA_Manager* lottery(bool isActivity);

private:
    engine::Ref<LotteryROA_Manager> m_lottery = engine::make<LotteryROA_Manager>();
};
