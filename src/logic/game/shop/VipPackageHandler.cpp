/*
 * Orders VIP packages from the server and changes the player's data only when the answer comes.
 * All answers arrive in action, which tells them apart by the action id, updates the package or
 * offer concerned and then fires an event for the screens. Price, level and count aren't checked
 * here before an order goes out.
 */
#include "game/shop/VipPackageHandler.h"

#include "common/Requests.h"
#include "common/ServerPort.h"
#include "game/core/Command.h"
#include "game/core/Global.h"
#include "game/core/Tell.h"
#include "game/shop/ShopRules.h"
#include "game/shop/VIPDailyAndWeeklyPackageDataManager.h"
#include "sample/role/Player.h"
#include "sample/role/VipRestrictedToBuy.h"

using client::IoBuffer;

using Packages = VIPDailyAndWeeklyPackageDataManager;

void VipPackageHandler::buy(const VIPPackageInfo& package)
{
    // A special package is ordered by its first prop through the activity port, the others by sid
    // and type through the shop port.
    if (package.getIsSpecial())
        order(ServerPort::activity, command(ActivityRequest::BuySpecialPackage).number16(Packages::firstProp(package)));
    else
        order(ServerPort::shop, command(ShopRequest::BuyPackage).number16(package.getSid()).byte(package.getType()));
}

void VipPackageHandler::buyRestricted(int vipLevel)
{
    // Kept for action, which doesn't read the level from the reply.
    m_restrictedLevel = vipLevel;
    order(ServerPort::shop, command(ShopRequest::BuyVipOffer).number16(1).byte(vipLevel));
}

void VipPackageHandler::getVIPDailyFreePackage()
{
    order(ServerPort::player, command(PlayerRequest::ClaimFreePackage).number16(VipPackageRules::m_iVipDailyFreePackageAwardBagSid));
}

void VipPackageHandler::action(client::ActionEvent& event)
{
    IoBuffer* reply = event.reply();
    if (!reply)
        return tellFailure(event);
    auto& packages = Packages::instance();
    switch (event.actionId()) {
    case ShopRequest::BuyVipOffer: {
        auto& offers = Global::player->getVipRestrictedToBuy();
        // Offers are stored by level from 1, so level 3 marks index 2. The check keeps level 0 and
        // levels past the end away from the vector.
        if (m_restrictedLevel > 0 && m_restrictedLevel <= static_cast<int>(offers.size()))
            offers[static_cast<std::size_t>(m_restrictedLevel - 1)]->setIsBuy(true);
        toast("cost_success1");
        return fire(Packages::eventRestrictedBought);
    }
    case ShopRequest::BuyPackage: {
        // Read in a statement of its own, because the sid precedes the count in the reply and the
        // order in which a call's arguments are evaluated isn't fixed.
        VIPPackageInfo* package = packages.findPackage(reply->readUnsignedShort());
        return setCount(package, reply->readUnsignedByte());
    }
    case ActivityRequest::BuySpecialPackage: {
        VIPPackageInfo* package = packages.findSpecialPackage(reply->readUnsignedShort());
        return setCount(package, reply->readUnsignedByte());
    }
    case PlayerRequest::ClaimFreePackage:
        // Cleared before the event, so that listeners already find the package taken.
        packages.setVIPPackageCanGet(false);
        return fire(Packages::eventFreeTaken);
    }
}

void VipPackageHandler::setCount(VIPPackageInfo* package, int count)
{
    // The package may have left the lists while the order was under way; then there is neither
    // toast nor event. Otherwise count replaces the old number and isn't added to it.
    if (!package)
        return;
    package->setCurrentCount(count);
    toast("buyOfficerPropSuccess", Global::translate(package->getTittle()));
    fire(Packages::eventBought);
}
