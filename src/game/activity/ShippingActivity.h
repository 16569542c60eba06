#pragma once

#include "common/PromotionKind.h"
#include "game/activity/ActivityRecord.h"
#include "game/activity/ActivityRules.h"
#include "sample/AwardObj.h"
#include "sample/activity/ShippingPortInfo.h"

// The voyages from port to port on the old sea chart, and where the player's ship lies.
class ShippingActivity : public ActivityRecord, public ShippingActivityRules {
public:
    static constexpr int type = PromotionKind::FromPortToPort;
    static constexpr int eventArrival = 1650; // at the current port, with what it has: an AwardList

    void bytesRead(client::IoBuffer* buffer) override;
    void tellTimes(EfficientPromotion& row) const override;
    std::vector<AwardObj> bytesReadVoyage(client::IoBuffer* buffer);

    int getEndTime() const { return m_endTime; } // by the server's clock
    int getCurrentShippingPortSid() const { return m_currentPort; }
    int getShippingChanceUsed() const { return m_used; }
    int getMaxShippingChance() const { return m_most; } // 0 where they aren't limited
    int getPriceForShipping() const { return m_price; }

    // A port that the data lacks is the first one.
    static engine::Ref<ShippingPortInfo> getOneShippingPortInfoWithSid(int sid);
    // Any port near the current one, but not back where the ship has come from unless there is no other way.
    engine::Ref<ShippingPortInfo> getOneShippingPortInfoAsNewTarget() const;

private:
    void arriveAt(int port);

    int m_price = 0; // of a voyage, in gems
    int m_endTime = 0;
    int m_used = 0;
    int m_most = 0;
    int m_currentPort = 0;
    int m_previousPort = 0; // it doesn't sail straight back
};
