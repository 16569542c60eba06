/*
 * Sends purchases of VIP packages to the server and carries the results over into
 * VIPDailyAndWeeklyPackageDataManager and the player's restricted offers. It keeps no list of its
 * own, only the level of the restricted offer being bought. Replies reach action() under the
 * number of their order; the data is changed there before the event goes out.
 */
#include "game/shop/VipPackageHandler.h"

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

namespace {

enum Action { Restricted = 6, Regular = 9, Special = 36, Free = 82 };

} // namespace

void VipPackageHandler::buy(const VIPPackageInfo& package)
{
    IoBuffer payload = command(package.getIsSpecial() ? Special : Regular);
    // A special package is named by its first prop, a regular one by sid and type. The two also go
    // to different ports.
    if (package.getIsSpecial()) {
        payload.writeShort(Packages::firstProp(package));
        order(ServerPort::activity, payload, Special);
        return;
    }
    payload.writeShort(package.getSid());
    payload.writeByte(package.getType());
    order(ServerPort::shop, payload, Regular);
}

void VipPackageHandler::buyRestricted(int vipLevel)
{
    // Kept for action(), which doesn't read the level from the reply.
    m_restrictedLevel = vipLevel;
    IoBuffer payload = command(Restricted);
    payload.writeShort(1);
    payload.writeByte(vipLevel);
    order(ServerPort::shop, payload, Restricted);
}

void VipPackageHandler::getVIPDailyFreePackage()
{
    IoBuffer payload = command(Free);
    payload.writeShort(VipPackageRules::m_iVipDailyFreePackageAwardBagSid);
    order(ServerPort::player, payload, Free);
}

void VipPackageHandler::action(client::ActionEvent& event)
{
    IoBuffer* reply = event.reply();
    if (!reply)
        return tellFailure(event);
    auto& packages = Packages::instance();
    switch (event.actionId()) {
    case Restricted: {
        auto& offers = Global::player->getVipRestrictedToBuy();
        // Level 1 is entry 0. A level outside the list marks nothing, but the message and the
        // event still follow.
        if (m_restrictedLevel > 0 && m_restrictedLevel <= static_cast<int>(offers.size()))
            offers[static_cast<std::size_t>(m_restrictedLevel - 1)]->setIsBuy(true);
        toast("cost_success1");
        return fire(Packages::eventRestrictedBought);
    }
    case Regular: {
        // The sid must be read before the count. As arguments of one call, the two reads would
        // have no fixed order in C++.
        VIPPackageInfo* package = packages.findPackage(reply->readUnsignedShort());
        return setCount(package, reply->readUnsignedByte());
    }
    case Special: {
        VIPPackageInfo* package = packages.findSpecialPackage(reply->readUnsignedShort());
        return setCount(package, reply->readUnsignedByte());
    }
    case Free:
        // The reply has nothing that is read, so the flag is cleared here, before listeners ask
        // for it.
        packages.setVIPPackageCanGet(false);
        return fire(Packages::eventFreeTaken);
    }
}

// The count is the new total, not an increase. A package that is no longer on offer comes as null
// and is passed over silently.
void VipPackageHandler::setCount(VIPPackageInfo* package, int count)
{
    if (!package)
        return;
    package->setCurrentCount(count);
    toast("buyOfficerPropSuccess", Global::translate(package->getTittle()));
    fire(Packages::eventBought);
}
