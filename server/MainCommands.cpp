/*
 * Sells further build queues for gems and hands out reinforcements that come back every eight
 * hours. Both commands throw a Refusal before they change the player.
 */
#include "client/ClientHelpers.h"
#include "server/Accounts.h"
#include "server/Catalog.h"
#include "server/Command.h"

#include <algorithm>

namespace practice {

namespace {

constexpr int mostQueues = 7;
constexpr int reinforcementsEvery = 8 * 3600;

void buyBuildQueue(Visit& visit)
{
    PlayerState& player = visit.player();
    const Template& rules = Catalog::shipped().rules("roleFactory");
    if (player.buildQueues >= std::min(mostQueues, rules.at("vip4BuildQueue", player.vipLevel())))
        throw Refusal("buidQueueMax");
    std::vector<int> prices = rules.list("buildQueuePrice");
    // The list holds pairs of a queue's number and its price: with 3, 50, 4, 100 and two queues,
    // the third costs 50.
    for (std::size_t i = 0; i + 1 < prices.size(); i += 2)
        if (prices[i] == player.buildQueues + 1) {
            if (!player.payGems(prices[i + 1]))
                throw Refusal("gem_lack");
            visit.reply.writeByte(++player.buildQueues);
            return;
        }
    throw Refusal("buidQueueMax");
}

void claimReinforcements(Visit& visit)
{
    PlayerState& player = visit.player();
    int now = client::currentTimeSeconds();
    // A negative time means that no reinforcements are to come.
    if (player.reinforcementsAt < 0 || player.reinforcementsAt > now)
        throw Refusal("reinforcements_late");
    for (const RewardState& reward : player.reinforcements)
        player.give(reward);
    // The wait starts at the claim, so claims not made do not pile up.
    player.reinforcementsAt = now + reinforcementsEvery;
    player.writeReinforcements(visit.reply, now);
}

} // namespace

const Commands mainCommands { { { 1010, 5 }, buyBuildQueue }, { { 1010, 56 }, claimReinforcements } };

} // namespace practice
