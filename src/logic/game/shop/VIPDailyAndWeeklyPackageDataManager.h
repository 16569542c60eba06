#pragma once

#include "sample/prop/VIPPackageInfo.h"
#include "sample/role/PlayerPart.h"

#include <vector>

// What players can buy cheaply by their VIP level: packages for each day, for each week and for a limited time, and one
// for each VIP level. The highest level also has a free package every day. VipPackageHandler buys them.
class VIPDailyAndWeeklyPackageDataManager : public PlayerPart {
public:
    using Packages = std::vector<engine::Ref<VIPPackageInfo>>;

    static constexpr int eventRestrictedBought = 1278;
    static constexpr int eventBought = 2392; // TittleSystemManager fires 2392 to 2394 with another meaning
    static constexpr int eventDaily = 2393;
    static constexpr int eventWeekly = 2394;
    static constexpr int eventFreeTaken = 2395;
    static constexpr int eventDailySeen = 2731;

    static VIPDailyAndWeeklyPackageDataManager& instance() { return ofPlayer<VIPDailyAndWeeklyPackageDataManager>(); }

    void bytesRead(client::IoBuffer& buffer) override;
    void bytesReadVIPDailyPackageArray(client::IoBuffer* buffer);
    void bytesReadVIPWeeklyPackageArray(client::IoBuffer* buffer);
    void bytesReadVIPGMTPackageArray(client::IoBuffer* buffer);

    // The daily packages and the special ones, in the order of the screen.
    Packages getVIPDailyShowArray() const;
    const Packages& getVIPWeeklyPackageArray() const { return m_weekly; }
    // Takes special packages off the list when their time is over. Returns whether there were any.
    bool dropEndedPackages();

    bool getVIPPackageCanGet() const { return m_canGet; }
    void setVIPPackageCanGet(bool canGet) { m_canGet = canGet; }

    // Returns null if the package isn't on offer any more.
    VIPPackageInfo* findPackage(int sid) const;
    VIPPackageInfo* findSpecialPackage(int firstProp) const;
    // The sid of a special package's first prop, by which the server knows the package.
    static int firstProp(const VIPPackageInfo& package);

    // Notes that the player has seen the packages, so that no mark points to them until the next day or the next VIP level.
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
    int m_specialEnd = 0; // when the special packages end, by the server's clock
    bool m_canGet = false; // whether the player can take the free package
};
