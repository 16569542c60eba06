/*
 * Works out what a list of rewards is worth in gems and turns that worth into prices. worthOf sums
 * its rewards one by one; a prop without a price of its own is worth the content of its bag, which
 * leads back into worthOf, so bags within bags are followed too. priceOf and coinsFor then take a
 * percentage of the sum.
 */
#include "server/shop/ShopOffers.h"

#include "common/ItemSid.h"
#include "server/Catalog.h"

#include <algorithm>
#include <cmath>
#include <numeric>

namespace practice {

namespace {

const Template& contentOf(int sid)
{
    static const Template nothing;
    const Template* bag = Catalog::shipped().find("propFactory", sid + contentOffset);
    return bag ? *bag : nothing;
}

// Price of a resource in crates of this size, and of smaller ones for the rest.
double worthOfResource(int kind, std::int64_t amount, int size)
{
    // Kind 5 and size 3 give crate 1503, whose content lies in bag 6503.
    const int crate = 1000 + 100 * kind + size;
    const int price = Catalog::shipped().find("propFactory", crate)->number("gemCost");
    const std::int64_t holds = rewardsIn(contentOf(crate).text("awardArray")).front().amount;
    if (size == 1)
        return static_cast<double>(amount * price) / static_cast<double>(holds);
    // The rest never costs more than one further crate of this size. If a crate holds 1000 for 10
    // gems, 2500 cost 20 plus the smaller of 10 and the price of 500 in smaller crates.
    const double rest = std::min<double>(price, worthOfResource(kind, amount % holds, size - 1));
    return static_cast<double>(amount / holds * price) + rest;
}

double worthOfProp(int sid)
{
    const Template* prop = Catalog::shipped().find("propFactory", sid);
    if (sid == ItemSid::starStone)
        return 4; // the price of one stone from a pack, since the market only sells packs
    if (sid == ItemSid::starShard)
        return 0.4;
    if (prop && prop->kind == "normalProp" && prop->number("gemCost"))
        return prop->number("gemCost");
    return worthOf(rewardsIn(contentOf(sid).text("awardArray")));
}

double worthOfOne(const RewardState& reward)
{
    constexpr int largestCrate = 3;
    if (RewardType::isResource(reward.type))
        return worthOfResource(reward.type, reward.amount, largestCrate);
    if (reward.type == RewardType::Gems)
        return static_cast<double>(reward.amount);
    if (reward.type == RewardType::Officer)
        return static_cast<double>(reward.amount) * 10 * Catalog::shipped().find("GeneralsFactory", reward.sid)->number("rarity");
    return reward.type == RewardType::Item ? static_cast<double>(reward.amount) * worthOfProp(reward.sid) : 0;
}

} // namespace

double worthOf(const std::vector<RewardState>& rewards)
{
    return std::accumulate(
        rewards.begin(), rewards.end(), 0.0, [](double sum, const RewardState& reward) { return sum + worthOfOne(reward); });
}

int priceOf(const std::vector<RewardState>& rewards, int share) { return static_cast<int>(std::lround(worthOf(rewards) * share / 100)); }

// Rounds up, so that goods of little worth still cost a coin: a worth of 30 at 8 percent is 2.4,
// thus 3 coins.
int coinsFor(const std::vector<RewardState>& rewards) { return static_cast<int>(std::ceil(worthOf(rewards) * honourShare / 100)); }

} // namespace practice
