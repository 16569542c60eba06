/*
 * Handles a player's general progress: build queues, timed gifts, prosperity, rank, commander
 * level and skills. Limits and prices come mostly from the static data, where the current level or
 * rank picks the entry, so each handler checks and pays before it raises the value. Promotions of
 * the commander share one roll of chance, reached by paying with a medal or with gems.
 * Reinforcements and online gifts each keep the time of the next one in the player's state.
 */
#include "client/ClientHelpers.h"
#include "common/ItemSid.h"
#include "common/LeadershipRules.h"
#include "common/PortRules.h"
#include "common/Prices.h"
#include "kit/str_kit.h"
#include "server/Area.h"
#include "server/Catalog.h"
#include "server/Chance.h"
#include "server/activities/Recruits.h"
#include "server/activities/Week.h"

#include <algorithm>

namespace practice {

namespace {

constexpr int reinforcementsEvery = 8 * 3600;

void buyBuildQueue(CommandRequest& request)
{
    PlayerState& player = request.player();
    const Template& rules = Catalog::shipped().rules("roleFactory");
    if (player.buildQueues >= std::min(PortRules::mostBuildQueues, rules.at("vip4BuildQueue", player.vipLevel())))
        throw Refusal("buidQueueMax");
    std::vector<int> prices = rules.list("buildQueuePrice");
    // By turns the number of a queue and its price. A player with 2 queues looks for the pair that
    // begins with 3, and without such a pair is refused before paying.
    for (std::size_t i = 0; i + 1 < prices.size(); i += 2)
        if (prices[i] == player.buildQueues + 1) {
            player.payGems(prices[i + 1]);
            request.reply.writeByte(++player.buildQueues);
            return;
        }
    throw Refusal("buidQueueMax");
}

void claimReinforcements(CommandRequest& request)
{
    PlayerState& player = request.player();
    int now = client::currentTimeSeconds();
    // A negative time means that no more reinforcements will come; it is set below once the first
    // days are over.
    if (player.reinforcementsAt < 0 || player.reinforcementsAt > now)
        throw Refusal("reinforcements_late");
    player.giveAll(player.reinforcements);
    // Only a player's first days bring reinforcements.
    const bool isNew = secondsToDay(player.part<RecruitsState>().firstDay + Week::days, now) > 0;
    player.reinforcementsAt = isNew ? now + reinforcementsEvery : -1;
    player.writeReinforcements(request.reply, now);
}

void catchPlane(CommandRequest& request)
{
    PlayerState& player = request.player();
    if (player.planes <= 0)
        throw Refusal("not_now");
    --player.planes;
    // At level 20 this is 10000 money and 5 gems.
    request.award({ { RewardType::Money, 500 * player.level }, { RewardType::Gems, 5 } });
}

void restoreProsperity(CommandRequest& request)
{
    PlayerState& player = request.player();
    const Template& rules = Catalog::shipped().rules("roleFactory");
    int missing = player.mostProsperity - player.prosperity;
    if (missing <= 0)
        throw Refusal("prosperous_add_tips_1");
    // The limit caps the price: 40 missing points at 2 gems each would cost 80, but only 50 with a
    // limit of 50.
    player.payGems(std::min(missing * rules.number("boomGemCostOnePoint"), rules.number("boomGemCostLimit")));
    player.prosperity = player.mostProsperity;
    player.news.prosperity = true;
}

// Gifts for players who stay online, one after the other, and how many minutes each takes.
constexpr struct {
    int sid;
    int count;
    int minutes;
} gifts[] = { { 2021, 1, 5 }, { 2041, 1, 10 }, { 2021, 2, 20 }, { 2041, 2, 30 }, { 2022, 1, 60 } };

// Begins again after the last gift: with five gifts, the sixth claim gets the first one.
const auto& nextGift(const PlayerState& player) { return gifts[static_cast<std::size_t>(player.onlineRewardsTaken) % std::size(gifts)]; }

void tellOnlineReward(CommandRequest& request)
{
    const auto& gift = nextGift(request.player());
    request.reply.writeShort(gift.sid);
    request.reply.writeByte(gift.count);
}

void takeOnlineReward(CommandRequest& request)
{
    PlayerState& player = request.player();
    const int now = client::currentTimeSeconds();
    const bool isDue = player.onlineRewardAt <= now;
    request.reply.writeBoolean(isDue);
    if (isDue) {
        // Tells and gives the gift before the count rises, since nextGift depends on the count.
        // The waiting time is then that of the following gift: after the first, 10 minutes.
        tellOnlineReward(request);
        player.give({ 8, nextGift(player).count, nextGift(player).sid });
        ++player.onlineRewardsTaken;
        player.onlineRewardAt = now + nextGift(player).minutes * 60;
    }
    // Positive in both cases: either the gift wasn't due yet, or a new time has just been set.
    request.reply.writeInt(player.onlineRewardAt - now);
}

// Refuses a promotion from the highest level, which has no entry in the table.
void refuseAtTheTop(const char* table, int index)
{
    if (index >= static_cast<int>(Catalog::shipped().rules("roleFactory").list(table).size()))
        throw Refusal("not_now");
}

void promoteRank(CommandRequest& request)
{
    PlayerState& player = request.player();
    // Rank 1 uses entry 0. This check must come first, as the entries read below don't exist for
    // the highest rank.
    refuseAtTheTop("rank_up_level_req", player.rank - 1);
    const Template& rules = Catalog::shipped().rules("roleFactory");
    if (player.level < rules.at("rank_up_level_req", player.rank - 1))
        throw Refusal("not_enough_resources");
    player.payMoney(rules.at("rank_up_money_req", player.rank - 1));
    ++player.rank;
}

// The bonus in percent that luck adds to the chance of a higher commander level. For each level, the data tell how much luck brings how
// much.
int bonusOfLuck(const PlayerState& player)
{
    const std::vector<std::string> steps = str_kit::split(Catalog::shipped().rules("objects").text("lucky_Rate_des_value"), ",");
    std::vector<int> step;
    // Levels beyond the end of the table use its last entry.
    str_kit::setIntArrayContent(step, steps[std::min(static_cast<std::size_t>(player.commanderLevel), steps.size() - 1)], ":");
    // The division drops the rest, so only full steps count: with 25 luck and the entry "10:3", it
    // is 2 * 3 = 6 percent.
    return player.luckyRate / step[0] * step[1];
}

constexpr const char* leaderTable = "commander_success";

// Checks and takes nothing itself: callers must first have called refuseHighLeadership, which
// makes sure that the table has an entry for this level, and have been paid.
void promoteLeader(CommandRequest& request)
{
    PlayerState& player = request.player();
    const int chance = Catalog::shipped().rules("roleFactory").at(leaderTable, player.commanderLevel) + bonusOfLuck(player);
    // With a chance of 30 and 6 from luck, the numbers 0 to 35 succeed. Success adds one level and
    // uses up all luck; failure adds some for the next try.
    const bool succeeds = between(0, 99) < chance;
    player.commanderLevel += succeeds;
    player.luckyRate = succeeds ? 0 : player.luckyRate + LeadershipRules::luckOfFailure;
    request.reply.writeBoolean(succeeds);
}

// The game sends its own count of luck; the server reads it and keeps to its own.
void hearLuck(CommandRequest& request) { request.body.readInt(); }

// Bounds the commander's level twice, by the length of the table and by the player's own level.
void refuseHighLeadership(const PlayerState& player)
{
    refuseAtTheTop(leaderTable, player.commanderLevel);
    if (player.commanderLevel >= player.level)
        throw Refusal("level_not_enough");
}

void promoteLeaderWithMedal(CommandRequest& request)
{
    refuseHighLeadership(request.player());
    if (!request.player().removeProp(ItemSid::leadersMedal, 1))
        throw Refusal("not_enough_resources");
    promoteLeader(request);
}

void promoteLeaderForGems(CommandRequest& request)
{
    refuseHighLeadership(request.player());
    // Costs as much as the medal would, without touching any medals that the player has.
    request.player().payGems(Catalog::shipped().find("propFactory", ItemSid::leadersMedal)->number("gemCost"));
    promoteLeader(request);
}

void learnSkill(CommandRequest& request)
{
    PlayerState& player = request.player();
    const int sid = request.body.readShort();
    const Template* skill = Catalog::shipped().find("skillFactory", sid);
    if (!skill || skill->text("propRequire").empty()) // skills of alliances and of the laboratory cost no books, and are learned elsewhere
        throw Refusal("not_now");
    // Creates an entry with level 0 for a skill that is new to the player, so that its first level
    // is paid by entry 0.
    int& level = player.skills[sid];
    // The books are taken in the last condition, so none are lost if the skill is at its highest
    // level or the player's level is too low.
    if (level >= skill->number("maxLevel") || player.level < skill->at("levelRequire", level)
        || !player.removeProp(ItemSid::skillBook, skill->at("propRequire", level)))
        throw Refusal("not_now");
    ++level;
}

// Takes all skills back for gems, and answers with the number of books that the player gets back.
void forgetSkills(CommandRequest& request)
{
    PlayerState& player = request.player();
    player.payGems(Prices::forgettingSkills);
    int books = 0;
    // Counts each level down by reference, so the skills end at 0 while the books add up. Level 3
    // gives back entries 2, 1 and 0, the same that learnSkill charged.
    for (auto& [sid, level] : player.skills)
        for (; level > 0; --level)
            books += Catalog::shipped().find("skillFactory", sid)->at("propRequire", level - 1);
    player.props[ItemSid::skillBook] += books;
    request.reply.writeShort(books);
}

} // namespace

extern const Area mainArea {
    .name = "main",
    .commands = {
        { { ServerPort::skill, CommandKey::none }, learnSkill },
        { { ServerPort::player, PlayerRequest::PromoteRank }, promoteRank },
        { { ServerPort::player, PlayerRequest::PromoteLeader }, promoteLeaderWithMedal },
        { { ServerPort::player, PlayerRequest::BuyBuildQueue }, buyBuildQueue },
        { { ServerPort::player, PlayerRequest::PromoteLeaderForGems }, promoteLeaderForGems },
        { { ServerPort::player, PlayerRequest::ForgetSkills }, forgetSkills },
        { { ServerPort::player, PlayerRequest::ClaimOnlineReward }, takeOnlineReward },
        { { ServerPort::player, PlayerRequest::GetOnlineReward }, tellOnlineReward },
        { { ServerPort::player, PlayerRequest::ClaimReinforcements }, claimReinforcements },
        { { ServerPort::player, PlayerRequest::SaveLuck }, hearLuck },
        { { ServerPort::player, PlayerRequest::RestoreProsperity }, restoreProsperity },
        { { ServerPort::player, PlayerRequest::CatchPlane }, catchPlane },
    },
};

} // namespace practice
