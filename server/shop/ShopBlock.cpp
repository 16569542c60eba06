/*
 * Turns a player's shop state and the catalogue's prices into the byte sequences that the game
 * reads. The const writers fill the login block, and tellOffers uses some of them again for pushes
 * when a flag in player.news says that something has changed. The order and width of the fields
 * are the protocol, so a change in a shared writer alters both the login data and the push. Prices
 * come from the same priceOf calls and shares with which the handlers in ShopCommands.cpp charge,
 * and the two have to stay in step.
 */
#include "server/shop/ShopBlock.h"

#include "common/ClientPort.h"
#include "common/Pushes.h"
#include "common/ShopTerms.h"
#include "server/Catalog.h"
#include "server/LocalTime.h"
#include "server/PlayerState.h"
#include "server/activities/Week.h"
#include "server/player/PlayerBlock.h"
#include "server/shop/ShopOffers.h"
#include "server/shop/ShopState.h"

#include <algorithm>

namespace practice {

using client::IoBuffer;

namespace {

// Limited offers and the sale share this start of an entry; the daily discounts write their sid
// without the second short.
void writeOffer(IoBuffer& buffer, int sid)
{
    buffer.writeShort(sid);
    buffer.writeShort(0);
}

void writePackages(const PlayerState& player, IoBuffer& buffer, bool isWeekly)
{
    // One table holds both kinds of package, and firstWeekly divides them: sids from there on are
    // weekly, lower ones daily.
    std::vector<int> sids;
    for (const auto& [sid, content] : packageContents)
        if ((sid >= firstWeekly) == isWeekly)
            sids.push_back(sid);
    writeList(buffer, &IoBuffer::writeByte, sids, [&](int sid) {
        // Each sid in packageContents needs a row in this factory, because the result is
        // dereferenced at once.
        const Template& package = *Catalog::shipped().find("vipDailyAndWeeklyPackageFactory", sid);
        buffer.writeShort(sid);
        writeRewards(buffer, rewardsIn(packageContents.at(sid)));
        buffer.writeByte(1);
        buffer.writeInt(package.number("nowPrice"));
        buffer.writeInt(package.number("originalPrice"));
        buffer.writeByte(entryOf(player.part<ShopState>().packagesBought, sid));
        // Each entry names its own period, besides the period byte that tellOffers puts before the
        // whole list.
        buffer.writeByte(isWeekly ? 2 : 1);
    });
}

void writeSpecialPackage(const PlayerState& player, IoBuffer& buffer, int now)
{
    constexpr int ofTheWeek = 1;
    // For a player without a VIP level a single zero is all that is written, so the reader has to
    // stop after this byte.
    buffer.writeByte(player.vipLevel() ? ofTheWeek : 0);
    if (!player.vipLevel())
        return;
    buffer.writeInt(secondsToNextWeek(now));
    buffer.writeByte(1);
    const std::vector<RewardState> content = rewardsIn(specialPackageContent);
    writeRewards(buffer, content);
    // Worth goes before price here, while writeVipOffers sends price before worth.
    buffer.writeInt(static_cast<int>(worthOf(content)));
    buffer.writeInt(priceOf(content, vipShare));
    // The special package is counted in the same map as the daily and weekly ones, under its own
    // sid.
    buffer.writeInt(entryOf(player.part<ShopState>().packagesBought, specialPackage));
    buffer.writeInt(1);
}

} // namespace

void writeLimitedOffers(const PlayerState& player, IoBuffer& buffer, int)
{
    // The count of purchases comes from limitedBought, which pay raises in ShopCommands.cpp.
    writeList(buffer, &IoBuffer::writeByte, limitedOffers, [&](const auto& offer) {
        writeOffer(buffer, offer.first);
        buffer.writeByte(entryOf(player.part<ShopState>().limitedBought, offer.first));
        buffer.writeByte(offer.second);
    });
}

void writeDiscounts(const PlayerState& player, IoBuffer& buffer, int now)
{
    buffer.writeInt(secondsToMidnight(now));
    writeList(buffer, &IoBuffer::writeByte, player.part<ShopState>().discounts(), [&](const auto& entry) {
        buffer.writeShort(entry.first);
        buffer.writeByte(entryOf(player.part<ShopState>().discountsBought, entry.first));
        // This is the limit that buyDiscount checks: with a limit of 3 and 1 bought, two more
        // purchases go through.
        buffer.writeByte(entry.second);
        buffer.writeInt(priceOf(Good { entry.first }.content(), offerShare));
    });
}

void writeSale(const PlayerState& player, IoBuffer& buffer, int)
{
    writeList(buffer, &IoBuffer::writeByte, player.part<ShopState>().salesItems(), [&](int sid) {
        writeOffer(buffer, sid);
        buffer.writeInt(priceOf(Good { sid }.content(), saleShare));
    });
}

void writeVipPackages(const PlayerState& player, IoBuffer& buffer, int now)
{
    constexpr int highestVipLevel = 10;
    writePackages(player, buffer, false);
    writePackages(player, buffer, true);
    // The flag can be set for a player below the highest level, who may not take the package;
    // takeFreePackage makes the same check.
    buffer.writeBoolean(player.part<ShopState>().hasFreePackage && player.vipLevel() >= highestVipLevel);
    writeSpecialPackage(player, buffer, now);
}

void writeVipOffers(const PlayerState& player, IoBuffer& buffer, int)
{
    constexpr int levels = 10;
    buffer.writeByte(levels);
    // All levels are sent, even those above the player's own; buyVipOffer is what refuses them.
    for (int level = 1; level <= levels; ++level) {
        const std::vector<RewardState> content = rewardsIn(vipOfferContent(level));
        writeRewards(buffer, content);
        buffer.writeInt(priceOf(content, vipShare));
        buffer.writeInt(static_cast<int>(worthOf(content)));
        buffer.writeBoolean(player.part<ShopState>().vipOffersBought.contains(level));
    }
}

// The game shows the last prop of this list first.
void writeMarket(const PlayerState&, IoBuffer& buffer, int)
{
    std::vector<std::pair<int, int>> sold;
    for (const auto& [sid, prop] : Catalog::shipped().all("propFactory"))
        if (prop.kind == "normalProp" && prop.number("gemCost") > 0)
            sold.emplace_back(prop.number("sortId"), sid);
    // Sorts by sortId and then by sid, both descending: the pairs (1, 20), (1, 30), (2, 10) go out
    // as sids 10, 30, 20, so the game shows 20 first.
    std::ranges::sort(sold, std::greater());
    writeList(buffer, &IoBuffer::writeByte, sold, [&](const auto& entry) { buffer.writeShort(entry.second); });
}

void writeGiftPack(const PlayerState& player, IoBuffer& buffer, int now)
{
    const ShopState& shop = player.part<ShopState>();
    buffer.writeBoolean(shop.giftPack != 0);
    buffer.writeInt(shop.giftPack);
    buffer.writeByte(shop.giftPackLevel);
    // A pack that has run out sends 0 instead of a negative time: an end of 1000 at time 1300
    // gives max(-300, 0).
    buffer.writeInt(std::max(shop.giftPackEndsAt - now, 0));
}

// Each flag is cleared in the same step that tests it, so one change is told once.
void tellOffers(PlayerState& player, std::vector<Push>& pushes, int now)
{
    // The writers capture locals such as sold and isWeekly by reference, which works only while
    // pushOf runs them before it returns.
    auto tell = [&](int type, auto write) { pushes.push_back(pushOf(ClientPort::news, type, write)); };
    if (std::exchange(player.news.offers, false))
        tell(NewsPush::LimitedOffers, [&](IoBuffer& push) { writeLimitedOffers(player, push, now); });
    // Unlike writeGiftPack, this push has no leading boolean.
    if (std::exchange(player.news.giftPack, false))
        tell(NewsPush::GiftPack, [&](IoBuffer& push) {
            const ShopState& shop = player.part<ShopState>();
            push.writeInt(shop.giftPack);
            push.writeByte(shop.giftPackLevel);
            push.writeInt(left(shop.giftPackEndsAt, now));
        });
    // This field holds a value instead of a flag: 0 means that there is nothing to tell.
    if (int sold = std::exchange(player.news.soldGiftPack, 0))
        tell(NewsPush::SoldGiftPack, [&](IoBuffer& push) { push.writeInt(sold); });
    if (std::exchange(player.news.discounts, false))
        tell(NewsPush::DailyDiscounts, [&](IoBuffer& push) { writeDiscounts(player, push, now); });
    if (!std::exchange(player.news.packages, false))
        return;
    // One flag stands for three pushes: the daily list, the weekly list and, on the activity port,
    // the special package.
    for (bool isWeekly : { false, true })
        tell(NewsPush::VipPackages, [&](IoBuffer& push) {
            push.writeByte(isWeekly ? PackagePeriod::Week : PackagePeriod::Day);
            writePackages(player, push, isWeekly);
        });
    pushes.push_back(
        pushOf(ClientPort::activity, ActivityPush::SpecialPackages, [&](IoBuffer& push) { writeSpecialPackage(player, push, now); }));
}

} // namespace practice
