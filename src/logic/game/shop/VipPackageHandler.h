#pragma once

#include "engine/base/Object.h"
#include "game/core/OrderSender.h"

class VIPPackageInfo;

// Buys the packages that are offered by VIP level, and takes the free one.
class VipPackageHandler : public engine::Object, public OrderSender {
public:
    void buy(const VIPPackageInfo& package);
    void buyRestricted(int vipLevel);
    void getVIPDailyFreePackage();
    void action(client::ActionEvent& event) override;

private:
    static void setCount(VIPPackageInfo* package, int count);

    int m_restrictedLevel = 0; // the VIP level whose package is being bought
};
