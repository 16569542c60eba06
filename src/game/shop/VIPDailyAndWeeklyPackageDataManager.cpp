/*
 * Holds the daily, weekly and special packages along with the flag for the free one, and buys from
 * them. The bytesRead methods fill the lists; buy(), buyRestricted() and getVIPDailyFreePackage()
 * send orders, whose replies come to action(). There the count, mark or flag is changed before an
 * event tells the listeners. The getIsHave methods work out from the same lists whether something
 * is left that the player may buy. Special packages share one end time and have to be taken off
 * the list by dropEndedPackages().
 */
#include "game/shop/VIPDailyAndWeeklyPackageDataManager.h"

#include "client/ClientHelpers.h"
#include "game/core/Global.h"
#include "game/core/PromptManager.h"
#include "game/shop/ShopRules.h"
#include "parser/Factories.h"
#include "sample/role/Player.h"
#include "scene/PromptDialogLayer.h"

#include <algorithm>

using namespace engine;
using client::IoBuffer;

namespace {

using Packages = VIPDailyAndWeeklyPackageDataManager::Packages;

// Sent as the first byte of an order and given to order() as well, so that action() can tell the
// replies apart.
enum Action { Restricted = 6, Regular = 9, Special = 36, Free = 82 };

void fire(int code) { Global::globalListenerList->change(nullptr, code); }
void toast(const char* key) { PromptManager::instance()->addMsgInstance(Global::translate(key)); }

// One that the data doesn't know is read, too, but not listed.
void readPackages(Packages& packages, IoBuffer& buffer, int count)
{
    packages.clear();
    // The fixed fields take 2 + 1 + 4 + 4 + 1 + 1 = 13 bytes, so 14 leaves one for the awards.
    for (int i = buffer.limitCount(count, 14); i > 0; --i) {
        // Without a known sid this is null, and a blank package takes the fields instead. Skipping
        // them would make the next record start at the wrong byte.
        Ref<VIPPackageInfo> package = VIPPackageFactory::instance()->create<VIPPackageInfo>(buffer.readUnsignedShort());
        bool isKnown = package != nullptr;
        if (!isKnown)
            package = make<VIPPackageInfo>();
        package->getRewards() = AwardObj::bytesReadAwards(&buffer);
        package->setMaxCount(buffer.readByte());
        package->setNowPrice(buffer.readInt());
        package->setOriginalPrice(buffer.readInt());
        package->setCurrentCount(buffer.readByte());
        package->setType(buffer.readByte());
        package->setSortId(package->getBuyMinLv());
        // A record that the buffer couldn't supply in full isn't listed either.
        if (isKnown && !buffer.hasFailed())
            packages.push_back(std::move(package));
    }
}

// By which a special package is named
int firstProp(const VIPPackageInfo& package) { return package.getRewards().empty() ? 0 : package.getRewards().front().getPropSid(); }

// Returns the first package whose key equals the value, or null. The list keeps ownership, so the
// pointer must not be kept beyond the next reading of that list.
template <class Key> VIPPackageInfo* findIn(const Packages& packages, int value, Key key)
{
    auto found = std::ranges::find(packages, value, key);
    return found == packages.end() ? nullptr : found->get();
}

// Both limits must hold for the same package: with 1 of 2 bought and a minimum level of 3, it
// counts at user state 3 but not at 2.
bool canBuyOne(const Packages& packages)
{
    return std::ranges::any_of(packages, [](const Ref<VIPPackageInfo>& package) {
        return package->getCurrentCount() < package->getMaxCount() && package->getBuyMinLv() <= Global::player->getUser_state();
    });
}

} // namespace

VIPDailyAndWeeklyPackageDataManager& VIPDailyAndWeeklyPackageDataManager::instance()
{
    static Ref<VIPDailyAndWeeklyPackageDataManager> manager = make<VIPDailyAndWeeklyPackageDataManager>();
    return *manager;
}

// The order is that of the bytes; the flag for the free package stands between the weekly and the
// special ones.
void VIPDailyAndWeeklyPackageDataManager::bytesRead(IoBuffer* buffer)
{
    bytesReadVIPDailyPackageArray(buffer);
    bytesReadVIPWeeklyPackageArray(buffer);
    m_canGet = buffer->readBoolean();
    bytesReadVIPGMTPackageArray(buffer);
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
    // Cleared before the kind is read, since kind 0 means that there are none and ends the data.
    m_special.clear();
    int kind = buffer->readUnsignedByte();
    if (kind == 0)
        return;
    // The server sends the seconds left, which become a fixed time for the whole special list.
    m_specialEnd = client::currentRectifiedTimeSeconds() + buffer->readInt();
    // Four ints and at least a byte of awards make 17. Prices and counts come in the opposite
    // order to readPackages(): original before current price, bought before maximum.
    for (int i = buffer->limitCount(buffer->readUnsignedByte(), 17); i > 0; --i) {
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

// Works on a copy, so m_daily keeps its order, while the packages themselves are shared. Daily
// ones sort by minimum level, special ones by kind. The sort is stable, so daily ones win a tie:
// levels 0, 2, 4 and a special of kind 2 give 0, 2, special, 4.
Packages VIPDailyAndWeeklyPackageDataManager::getVIPDailyShowArray() const
{
    Packages packages = m_daily;
    packages.insert(packages.end(), m_special.begin(), m_special.end());
    std::ranges::stable_sort(packages, {}, &VIPPackageInfo::getSortId);
    return packages;
}

bool VIPDailyAndWeeklyPackageDataManager::dropEndedPackages()
{
    // The end itself counts as over: with an end of 500 the packages stay at 499 and go at 500. A
    // second call finds the list empty and returns false.
    if (m_special.empty() || m_specialEnd > client::currentRectifiedTimeSeconds())
        return false;
    m_special.clear();
    return true;
}

void VIPDailyAndWeeklyPackageDataManager::buy(const VIPPackageInfo& package)
{
    IoBuffer payload;
    payload.writeByte(package.getIsSpecial() ? Special : Regular);
    // The data of a special package brings no sid, so its first prop names it, and action() finds
    // it again by the same key.
    if (package.getIsSpecial()) {
        payload.writeShort(firstProp(package));
        order(1020, payload, Special);
        return;
    }
    payload.writeShort(package.getSid());
    payload.writeByte(package.getType());
    order(1007, payload, Regular);
}

void VIPDailyAndWeeklyPackageDataManager::buyRestricted(int vipLevel)
{
    IoBuffer payload;
    payload.writeByte(Restricted);
    payload.writeShort(1);
    payload.writeByte(vipLevel);
    // Remembered because action() doesn't read the level from the reply. An order that wasn't
    // accepted leaves the earlier level in place.
    if (order(1007, payload, Restricted))
        m_restrictedLevel = vipLevel;
}

void VIPDailyAndWeeklyPackageDataManager::getVIPDailyFreePackage()
{
    IoBuffer payload;
    payload.writeByte(Free);
    payload.writeShort(VipPackageRules::m_iVipDailyFreePackageAwardBagSid);
    order(1010, payload, Free);
}

void VIPDailyAndWeeklyPackageDataManager::action(client::ActionEvent& event)
{
    IoBuffer* reply = event.reply();
    if (!reply)
        return PromptDialogLayer::tell(Global::translate(event.errorMessage()));
    switch (event.actionId()) {
    case Restricted: {
        auto& offers = Global::player->getVipRestrictedToBuy();
        // Levels count from 1 and the list from 0, so level 3 marks entry 2. The check keeps out
        // level 0 and levels beyond the list.
        if (m_restrictedLevel > 0 && m_restrictedLevel <= static_cast<int>(offers.size()))
            offers[static_cast<std::size_t>(m_restrictedLevel - 1)]->setIsBuy(true);
        toast("cost_success1");
        return fire(eventRestrictedBought);
    }
    case Regular: {
        // Sid and count are read in separate steps, as the sid comes first in the reply. Daily
        // packages are searched before weekly ones.
        int sid = reply->readUnsignedShort();
        VIPPackageInfo* daily = findIn(m_daily, sid, &VIPPackageInfo::getSid);
        return setCount(daily ? daily : findIn(m_weekly, sid, &VIPPackageInfo::getSid), reply->readUnsignedByte());
    }
    case Special: {
        VIPPackageInfo* package
            = findIn(m_special, reply->readUnsignedShort(), [](const Ref<VIPPackageInfo>& one) { return firstProp(*one); });
        return setCount(package, reply->readUnsignedByte());
    }
    case Free:
        // The reply isn't read; its arrival alone means that the free package is taken.
        m_canGet = false;
        return fire(eventFreeTaken);
    }
}

// The count replaces the old one and isn't added to it. For null, when the package is no longer
// listed, neither message nor event goes out.
void VIPDailyAndWeeklyPackageDataManager::setCount(VIPPackageInfo* package, int count)
{
    if (!package)
        return;
    package->setCurrentCount(count);
    toast("buyOfficerPropSuccess");
    fire(eventBought);
}

// Looks for an offer that isn't bought yet and whose level the player has reached. While
// bIsOpenRechargeBorder is set, the answer is false, as in the daily and weekly checks.
bool VIPDailyAndWeeklyPackageDataManager::getIsHaveVipRestrictedCanBuy() const
{
    return !bIsOpenRechargeBorder && std::ranges::any_of(Global::player->getVipRestrictedToBuy(), [](const Ref<VipRestrictedToBuy>& offer) {
        return !offer->getIsBuy() && offer->getVipRestrictedLevel() <= Global::player->getUser_state();
    });
}

bool VIPDailyAndWeeklyPackageDataManager::getIsHaveVIPDailyPackageCanBuy() const
{
    return !bIsOpenRechargeBorder && (canBuyOne(m_daily) || canBuyOne(m_special));
}

bool VIPDailyAndWeeklyPackageDataManager::getIsHaveVIPWeeklyPackageCanBuy() const { return !bIsOpenRechargeBorder && canBuyOne(m_weekly); }

bool VIPDailyAndWeeklyPackageDataManager::getIsHaveCanBuy() const
{
    return getIsHaveVipRestrictedCanBuy() || getIsHaveVIPDailyPackageCanBuy() || getIsHaveVIPWeeklyPackageCanBuy();
}

// Checks the end time itself, so it doesn't depend on dropEndedPackages() having run, and it pays
// no heed to bIsOpenRechargeBorder.
bool VIPDailyAndWeeklyPackageDataManager::getVipSpecialDailyCanBuy() const
{
    return m_specialEnd > client::currentRectifiedTimeSeconds() && canBuyOne(m_special);
}
