#pragma once

#include "sample/prop/VIPPackageInfo.h"
#include "sample/role/PlayerPart.h"

#include <vector>

// What VIP players can buy cheaply: packages for each day, for each week and for a limited time, and once for each VIP
// level. The highest level also has a free one every day. VipPackageHandler buys them.
class VIPDailyAndWeeklyPackageDataManager : public PlayerPart {
public:
    using Packages = std::vector<engine::Ref<VIPPackageInfo>>;

    static constexpr int eventRestrictedBought = 1278;
    static constexpr int eventBought = 2392; // this and the next two also mean something else, of TittleSystemManager
    static constexpr int eventDaily = 2393;
    static constexpr int eventWeekly = 2394;
    static constexpr int eventFreeTaken = 2395;
    static constexpr int eventDailySeen = 2731;

    static VIPDailyAndWeeklyPackageDataManager& instance() { return ofPlayer<VIPDailyAndWeeklyPackageDataManager>(); }

    void bytesRead(client::IoBuffer& buffer) override;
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

    // Null where it isn't on offer any more
    VIPPackageInfo* findPackage(int sid) const;
    VIPPackageInfo* findSpecialPackage(int firstProp) const;
    // By which a special package is named
    static int firstProp(const VIPPackageInfo& package);

    // For the rest of the day nothing draws the player's eye to what he has seen.
    static void noteSeen();

    bool getIsHaveVipRestrictedCanBuy() const;
    bool getIsHaveVIPDailyPackageCanBuy() const;
    bool getIsHaveVIPWeeklyPackageCanBuy() const;
    bool getIsHaveCanBuy() const;
    bool getVipSpecialDailyCanBuy() const;

private:
    Packages m_daily;
    Packages m_weekly;
    Packages m_special;
    int m_specialEnd = 0; // by the server's clock
    bool m_canGet = false; // the free one
};
