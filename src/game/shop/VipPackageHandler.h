#pragma once

#include "engine/base/Object.h"
#include "game/core/OrderSender.h"

class VIPPackageInfo;

// Buys what VIPDailyAndWeeklyPackageDataManager has on offer.
class VipPackageHandler : public engine::Object, public OrderSender {
public:
    void buy(const VIPPackageInfo& package);
    void buyRestricted(int vipLevel);
    void getVIPDailyFreePackage();
    void action(client::ActionEvent& event) override;

private:
    static void setCount(VIPPackageInfo* package, int count);

    int m_restrictedLevel = 0; // that is being bought
};
