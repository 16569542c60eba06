#pragma once

#include "common/PromotionKind.h"
#include "game/activity/ActivityRecord.h"
#include "game/activity/ActivityRules.h"
#include "sample/AwardObj.h"
#include "sample/activity/ShippingPortInfo.h"

// The activity in which the player's ship sails from port to port on the old sea chart
class ShippingActivity : public ActivityRecord, public ShippingActivityRules {
public:
    static constexpr int type = PromotionKind::FromPortToPort;
    static constexpr int eventArrival = 1650; // the ship has reached the current port; fired with an AwardList of what it found there

    void bytesRead(client::IoBuffer* buffer) override;
    void tellTimes(EfficientPromotion& row) const override;
    std::vector<AwardObj> bytesReadVoyage(client::IoBuffer* buffer);

    int getEndTime() const { return m_endTime; } // when the activity ends, by the server's clock
    int getCurrentShippingPortSid() const { return m_currentPort; }
    int getShippingChanceUsed() const { return m_used; }
    int getMaxShippingChance() const { return m_most; } // 0 if voyages aren't limited
    int getPriceForShipping() const { return m_price; }

    // The port with the sid, or the first port if the static data has none
    static engine::Ref<ShippingPortInfo> getOneShippingPortInfoWithSid(int sid);
    // A random port near the current one. The ship only goes back to the port from which it came if there is no other.
    engine::Ref<ShippingPortInfo> getOneShippingPortInfoAsNewTarget() const;

private:
    void arriveAt(int port);

    int m_price = 0; // price of a voyage, in gems
    int m_endTime = 0;
    int m_used = 0;
    int m_most = 0;
    int m_currentPort = 0;
    int m_previousPort = 0; // the port from which the ship came, since it doesn't sail straight back
};
