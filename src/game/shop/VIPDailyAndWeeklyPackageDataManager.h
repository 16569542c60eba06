#pragma once

#include "engine/base/Object.h"
#include "game/core/OrderSender.h"
#include "sample/prop/VIPPackageInfo.h"

#include <vector>

// What VIP players can buy cheaply: packages for each day, for each week and for a limited time, and once for each VIP
// level. The highest level also has a free one every day.
class VIPDailyAndWeeklyPackageDataManager : public engine::Object, public OrderSender {
public:
    using Packages = std::vector<engine::Ref<VIPPackageInfo>>;

    static constexpr int eventRestrictedBought = 1278;
    static constexpr int eventBought = 2392;
    static constexpr int eventDaily = 2393;
    static constexpr int eventWeekly = 2394;
    static constexpr int eventFreeTaken = 2395;
    static constexpr int eventDailySeen = 2731;

    // Until the next login nothing draws the player's eye to what he has seen.
    static inline bool bIsOpenRechargeBorder = false;

    // Of the player who is logged in
    static VIPDailyAndWeeklyPackageDataManager& instance();

    void bytesRead(client::IoBuffer* buffer);
    void bytesReadVIPDailyPackageArray(client::IoBuffer* buffer);
    void bytesReadVIPWeeklyPackageArray(client::IoBuffer* buffer);
    void bytesReadVIPGMTPackageArray(client::IoBuffer* buffer);

    // The special ones among the daily ones, in their order
    Packages getVIPDailyShowArray() const;
    const Packages& getVIPWeeklyPackageArray() const { return m_weekly; }
    // Takes what is over off the list. False where nothing was.
    bool dropEndedPackages();

    bool getVIPPackageCanGet() const { return m_canGet; }
    void setVIPPackageCanGet(bool canGet) { m_canGet = canGet; }

    void buy(const VIPPackageInfo& package);
    void buyRestricted(int vipLevel);
    void getVIPDailyFreePackage();
    void action(client::ActionEvent& event) override;

    bool getIsHaveVipRestrictedCanBuy() const;
    bool getIsHaveVIPDailyPackageCanBuy() const;
    bool getIsHaveVIPWeeklyPackageCanBuy() const;
    bool getIsHaveCanBuy() const;
    bool getVipSpecialDailyCanBuy() const;

private:
    void setCount(VIPPackageInfo* package, int count);

    Packages m_daily;
    Packages m_weekly;
    Packages m_special;
    int m_specialEnd = 0; // by the server's clock
    int m_restrictedLevel = 0; // that is being bought
    bool m_canGet = false; // the free one
};
