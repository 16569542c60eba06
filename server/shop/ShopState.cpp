#include "server/shop/ShopState.h"

#include "server/LocalTime.h"
#include "server/PlayerState.h"
#include "server/activities/Week.h"
#include "server/shop/ShopOffers.h"

#include <algorithm>
#include <utility>

namespace practice {

const std::set<int>& ShopState::salesItems() const
{
    constexpr int threeDays = 3 * secondsADay;
    return offerSales[static_cast<std::size_t>(offersEndAt / threeDays) % std::size(offerSales)];
}

const std::map<int, int>& ShopState::discounts() const { return dailyDiscounts[static_cast<std::size_t>(day) % std::size(dailyDiscounts)]; }

int ShopState::priceOf(int sid) const
{
    const Template* prop = Catalog::shipped().find("propFactory", sid);
    auto limit = limitedOffers.find(sid);
    if (!prop || (limit != limitedOffers.end() && entryOf(limitedBought, sid) >= limit->second))
        return 0;
    return salesItems().contains(sid) ? practice::priceOf(Good { sid }.content(), saleShare) : prop->number("gemCost");
}

void offerGiftPack(PlayerState& player, int now)
{
    constexpr int bags = 9650; // the gift packs for the levels 10, 20, 30... have the sids after this one
    constexpr int days = 2;
    ShopState& shop = player.part<ShopState>();
    shop.giftPack = bags + std::clamp(player.level / 10, 1, 10);
    shop.giftPackLevel = player.level;
    shop.giftPackEndsAt = now + days * secondsADay;
    player.news.giftPack = true;
}

void giveGiftPack(PlayerState& player, int now)
{
    // A player who has paid gets the gift pack up to three days after its end, since his game may have been closed.
    constexpr int forDelivery = 3 * secondsADay;
    ShopState& shop = player.part<ShopState>();
    if (shop.giftPack == 0 || shop.giftPackEndsAt + forDelivery <= now)
        return;
    for (const RewardState& reward : rewardsIn(Catalog::shipped().find("propFactory", shop.giftPack)->text("awardArray")))
        if (reward.type != RewardType::Gems)
            player.give(reward);
    player.news.soldGiftPack = std::exchange(shop.giftPack, 0);
}

static void startDay(PlayerState& player, int day)
{
    ShopState& shop = player.part<ShopState>();
    bool isNewWeek = weekOfDay(day) != weekOfDay(shop.day);
    std::erase_if(shop.packagesBought, [isNewWeek](const auto& package) { return isNewWeek || package.first < firstWeekly; });
    shop.discountsBought.clear();
    shop.hasFreePackage = true;
    player.news.discounts = player.news.packages = shop.day != 0;
    shop.day = day;
}

void renewOffers(PlayerState& player, int now)
{
    ShopState& shop = player.part<ShopState>();
    if (int day = dayOf(now); day != shop.day)
        startDay(player, day);
    if (shop.offersEndAt <= now) {
        // Offers end at midnight, since the game hears of the next ones with the news of a new day.
        shop.offersEndAt = now + secondsToLocalTime((dayOf(now) + 3) * secondsADay, now);
        shop.limitedBought.clear();
    }
}

} // namespace practice
