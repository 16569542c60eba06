/*
 * Holds the packages offered by VIP level as the server last sent them, and tells which can be
 * bought and whether a mark should point to them. bytesRead fills the three lists and the flag of
 * the free package. Purchases later change the counts in the same package objects, which the lists
 * hold by reference. The questions behind the marks combine count, level and time with a stored
 * note of the day and VIP level at which the player last looked.
 */
#include "game/shop/VIPDailyAndWeeklyPackageDataManager.h"

#include "classLoad/ClassLoader.h"
#include "client/ClientHelpers.h"
#include "client/IoBuffer.h"
#include "client/ReadMoment.h"
#include "game/core/Global.h"
#include "game/core/RoleStore.h"
#include "kit/FindIn.h"
#include "kit/timeKit.h"
#include "sample/AwardObj.h"
#include "sample/Factories.h"
#include "sample/role/Player.h"
#include "sample/role/VipRestrictedToBuy.h"

#include <algorithm>

using namespace engine;
using client::IoBuffer;

namespace {

using Packages = VIPDailyAndWeeklyPackageDataManager::Packages;

Delegating<VIPDailyAndWeeklyPackageDataManager> vipDailyAndWeeklyPackageDataManager("VIPDailyAndWeeklyPackageDataManager");

// An entry has the day as its sid, and as its count the VIP level, since a new level brings more packages.
const RoleStore seenOn("seen_vip_packages");

// Counts whole days, so the number changes only when a day is full: with 86400 seconds a day,
// 172799 gives 1 and 172800 gives 2.
int today() { return static_cast<int>(Global::getSystemTime() / secondsADay); }

bool isSeen()
{
    // A note made today at VIP 3 counts while the player is at VIP 3, but no longer once he
    // reaches 4 or the day changes.
    return std::ranges::any_of(
        seenOn.read(), [](const RoleStore::Entry& seen) { return seen.sid == today() && seen.count >= Global::player->getUser_state(); });
}

// Also reads packages that the static data doesn't know, but doesn't list them.
void readPackages(Packages& packages, IoBuffer& buffer, int count)
{
    packages.clear();
    // Besides its awards, an entry takes 2 + 1 + 4 + 4 + 1 + 1 = 13 bytes, so the 14 here depends
    // on the fields read below.
    for (int i = buffer.limitCount(count, 14); i > 0; --i) {
        Ref<VIPPackageInfo> package = VIPPackageFactory::instance()->create<VIPPackageInfo>(buffer.readUnsignedShort());
        bool isKnown = package != nullptr;
        // An unknown package still needs an object to read into: its bytes must be consumed, or
        // the next entry would start in the wrong place.
        if (!isKnown)
            package = make<VIPPackageInfo>();
        package->getRewards() = AwardObj::bytesReadAwards(&buffer);
        package->setMaxCount(buffer.readByte());
        package->setNowPrice(buffer.readInt());
        package->setOriginalPrice(buffer.readInt());
        package->setCurrentCount(buffer.readByte());
        package->setType(buffer.readByte());
        package->setSortId(package->getBuyMinLv());
        // An entry that the buffer couldn't supply in full has unreliable values, so it stays off
        // the list too.
        if (isKnown && !buffer.hasFailed())
            packages.push_back(std::move(package));
    }
}

bool canBuyOne(const Packages& packages)
{
    // With a maximum of 2, a package bought once still counts and one bought twice doesn't. The
    // player must also have reached its lowest VIP level, and the package must be listed for his
    // level.
    return std::ranges::any_of(packages, [level = Global::player->getUser_state()](const Ref<VIPPackageInfo>& package) {
        return package->getCurrentCount() < package->getMaxCount() && package->getBuyMinLv() <= level && package->isListedFor(level);
    });
}

} // namespace

void VIPDailyAndWeeklyPackageDataManager::bytesRead(IoBuffer& buffer)
{
    // The calls follow the layout of the record, in which the free package's flag stands between
    // the weekly and the special packages. Another order would misread all that follows.
    bytesReadVIPDailyPackageArray(&buffer);
    bytesReadVIPWeeklyPackageArray(&buffer);
    m_canGet = buffer.readBoolean();
    bytesReadVIPGMTPackageArray(&buffer);
}

void VIPDailyAndWeeklyPackageDataManager::bytesReadVIPDailyPackageArray(IoBuffer* buffer)
{
    readPackages(m_daily, *buffer, buffer->readUnsignedByte());
}

void VIPDailyAndWeeklyPackageDataManager::bytesReadVIPWeeklyPackageArray(IoBuffer* buffer)
{
    readPackages(m_weekly, *buffer, buffer->readByte());
}

void VIPDailyAndWeeklyPackageDataManager::bytesReadVIPGMTPackageArray(IoBuffer* buffer)
{
    // Cleared before the kind is known, so that kind 0, after which nothing more is read, leaves
    // no special packages. The old m_specialEnd then does no harm, because its users also need a
    // package in the list.
    m_special.clear();
    int kind = buffer->readUnsignedByte();
    if (kind == 0)
        return;
    // One end applies to all special packages, since it is read once, ahead of them.
    m_specialEnd = client::readMomentFromNow(*buffer);
    for (int i = buffer->limitCount(buffer->readUnsignedByte(), 17); i > 0; --i) {
        // Special packages are built from the record alone, without the factory. Their layout
        // differs from readPackages: the original price comes before the present one, the current
        // count before the maximum, and both counts are full integers. The kind supplies type,
        // place and text keys, so kind 2 uses "vip_GMT_package_tittle_2".
        auto package = make<VIPPackageInfo>();
        package->getRewards() = AwardObj::bytesReadAwards(buffer);
        package->setOriginalPrice(buffer->readInt());
        package->setNowPrice(buffer->readInt());
        package->setCurrentCount(buffer->readInt());
        package->setMaxCount(buffer->readInt());
        package->setIsSpecial(true);
        package->setType(kind);
        package->setSortId(kind);
        package->setTittle("vip_GMT_package_tittle_" + std::to_string(kind));
        package->setDes("vip_GMT_package_des_" + std::to_string(kind));
        m_special.push_back(std::move(package));
    }
}

Packages VIPDailyAndWeeklyPackageDataManager::getVIPDailyShowArray() const
{
    // Copies the list but shares the packages. Daily ones sort by their lowest VIP level and
    // special ones by kind; the stable sort keeps a daily package ahead of a special one with an
    // equal number, such as level 3 and kind 3.
    Packages packages = m_daily;
    packages.insert(packages.end(), m_special.begin(), m_special.end());
    std::ranges::stable_sort(packages, {}, &VIPPackageInfo::getSortId);
    return packages;
}

bool VIPDailyAndWeeklyPackageDataManager::dropEndedPackages()
{
    // An end equal to the present second already counts as over. A second call returns false,
    // since the list is empty by then.
    if (m_special.empty() || m_specialEnd > client::currentRectifiedTimeSeconds())
        return false;
    m_special.clear();
    return true;
}

VIPPackageInfo* VIPDailyAndWeeklyPackageDataManager::findPackage(int sid) const
{
    // The daily list wins if a sid is in both. The lists own the result, so don't keep the pointer
    // past the next reading of them.
    VIPPackageInfo* daily = findIn(m_daily, sid, &VIPPackageInfo::getSid);
    return daily ? daily : findIn(m_weekly, sid, &VIPPackageInfo::getSid);
}

VIPPackageInfo* VIPDailyAndWeeklyPackageDataManager::findSpecialPackage(int prop) const
{
    // Special packages get no sid when they are read, so the first prop of their rewards
    // identifies them; the first match is returned.
    return findIn(m_special, prop, [](const Ref<VIPPackageInfo>& package) { return firstProp(*package); });
}

int VIPDailyAndWeeklyPackageDataManager::firstProp(const VIPPackageInfo& package)
{
    // 0 stands for a package without rewards.
    return package.getRewards().empty() ? 0 : package.getRewards().front().getPropSid();
}

void VIPDailyAndWeeklyPackageDataManager::noteSeen() { seenOn.write({ { today(), Global::player->getUser_state() } }); }

bool VIPDailyAndWeeklyPackageDataManager::getIsHaveVipRestrictedCanBuy() const
{
    return !isSeen() && std::ranges::any_of(Global::player->getVipRestrictedToBuy(), [](const Ref<VipRestrictedToBuy>& offer) {
        return !offer->getIsBuy() && offer->getVipRestrictedLevel() <= Global::player->getUser_state();
    });
}

bool VIPDailyAndWeeklyPackageDataManager::getIsHaveVIPDailyPackageCanBuy() const
{
    // Special packages count here because they are shown among the daily ones.
    return !isSeen() && (canBuyOne(m_daily) || getVipSpecialDailyCanBuy());
}

bool VIPDailyAndWeeklyPackageDataManager::getIsHaveVIPWeeklyPackageCanBuy() const { return !isSeen() && canBuyOne(m_weekly); }

bool VIPDailyAndWeeklyPackageDataManager::getIsHaveCanBuy() const
{
    return getIsHaveVipRestrictedCanBuy() || getIsHaveVIPDailyPackageCanBuy() || getIsHaveVIPWeeklyPackageCanBuy();
}

bool VIPDailyAndWeeklyPackageDataManager::getVipSpecialDailyCanBuy() const
{
    // The time is checked here because ended packages stay in the list until dropEndedPackages is
    // called. Unlike the questions above, this one ignores whether the player has already looked.
    return m_specialEnd > client::currentRectifiedTimeSeconds() && canBuyOne(m_special);
}
