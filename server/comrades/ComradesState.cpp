/*
 * Rewards a player for the gems, levels and power that the players he has recruited reach.
 * followInvitation links a newcomer with his recruiter; from then on earned counts, for each
 * reward, the recruits who reach its threshold. claim pays the difference between what is earned
 * and what ComradesState notes as claimed. tell compares counts and list with what the game last
 * heard, and pushes either everything or just the list. The counts in told serve two ends: they
 * show tell what has changed, and they keep earned from falling when a recruit gets weaker.
 */
#include "server/comrades/ComradesState.h"

#include "common/ClaimState.h"
#include "common/ClientPort.h"
#include "common/FriendLimits.h"
#include "common/Pushes.h"
#include "common/SocialTerms.h"
#include "server/LocalTime.h"
#include "server/RealmState.h"
#include "server/activities/GemDays.h"
#include "server/chat/ChatRoom.h"
#include "server/player/PlayerJson.h"

#include <algorithm>
#include <cstdlib>

namespace practice {

// The looks and hasNewRecruit aren't kept. After loading, looks is empty, which tell takes as
// nothing to compare with.
template <class Archive> void fields(ComradesState& comrades, Archive field)
{
    field("recruits", comrades.recruits);
    field("recruiter", comrades.recruiter);
    field("claimed", comrades.claimed);
    field("told", comrades.told);
}

namespace {

using client::IoBuffer;

using enum ComradeReward::Group;

// Combat has no case of its own and ends in the default, the fightScore. Gems are counted from
// another source for a Stranger than for other players.
std::int64_t valueOf(const PlayerState& comrade, int group)
{
    switch (group) {
    case Recharge:
        return comrade.past == Past::Stranger ? comrade.resources[PlayerState::GemsBought] : comrade.part<GemDaysState>().bought;
    case Level:
        return comrade.level;
    default:
        return comrade.fightScore;
    }
}

// A reward for what a player's comrades reach. Several comrades can earn the same one.
struct Reward {
    int group;
    int needed; // gems bought, level or power that a comrade has to reach
    int times; // how many comrades can earn the reward
    const char* content;
};
// The ids go to the game, come back in claim and are the keys of claimed and told. A new meaning
// for an old id would inherit the counts that players have under it.
const std::map<int, Reward> rewards {
    { 11, { Recharge, 50, 10, "7,10" } },
    { 12, { Recharge, 500, 10, "7,40:8,4001,1" } },
    { 13, { Recharge, 2000, 5, "7,100:8,4002,1" } },
    { 21, { Level, 10, 20, "5,10000:8,2051,1" } },
    { 22, { Level, 20, 15, "7,10:8,2021,1" } },
    { 23, { Level, 30, 10, "7,20:8,2022,1" } },
    { 24, { Level, 50, 10, "7,50:8,4002,1" } },
    { 31, { Combat, 2000, 20, "5,10000:1,10000" } },
    { 32, { Combat, 25000, 10, "7,20:8,3005,1" } },
    { 33, { Combat, 150000, 5, "7,60:8,4003,1" } },
};

std::vector<const PlayerState*> recruitsOf(const PlayerState& player)
{
    std::vector<const PlayerState*> found;
    if (player.part<ComradesState>().recruits.empty())
        return found;
    // One map of all players serves every lookup. Ids that the realm no longer knows are skipped,
    // so the result can be shorter than recruits, but it keeps their order.
    std::map<int, const PlayerState*> all;
    for (const PlayerState* one : player.realm->everybody())
        all[one->id] = one;
    for (int id : player.part<ComradesState>().recruits)
        if (auto one = all.find(id); one != all.end())
            found.push_back(one->second);
    return found;
}

// A reward that was earned stays earned, also when the comrade loses his ships.
std::map<int, int> earned(const PlayerState& player, const std::vector<const PlayerState*>& recruits)
{
    std::map<int, int> times;
    for (const auto& [id, reward] : rewards) {
        auto reaches = [&reward](const PlayerState* one) { return valueOf(*one, reward.group) >= reward.needed; };
        int former = entryOf(player.part<ComradesState>().told, id);
        // The count is raised to the former one, then cut to the limit. Reward 13 can be earned 5
        // times: 7 comrades who reach it give 5, and if told says 3 while only 2 reach it now, it
        // stays 3.
        times[id] = std::min(std::max(static_cast<int>(std::ranges::count_if(recruits, reaches)), former), reward.times);
    }
    return times;
}

int claimedOf(const PlayerState& player, int reward) { return entryOf(player.part<ComradesState>().claimed, reward); }

// What the reward brings if it was earned so many times; what it would bring once if it wasn't earned yet.
std::vector<RewardState> contentOf(const Reward& reward, int times)
{
    std::vector<RewardState> content = rewardsIn(reward.content);
    // With times 3 an amount of 20 becomes 60; with times 0 it stays 20, so that the game has
    // something to show.
    for (RewardState& one : content)
        one.amount *= std::max(times, 1);
    return content;
}

void writeComrades(const PlayerState& player, const std::vector<const PlayerState*>& recruits, IoBuffer& buffer, int now)
{
    buffer.writeShort(static_cast<int>(recruits.size()));
    int sid = 0;
    for (const PlayerState* one : recruits) {
        bool isHere = isPresent(*player.realm, *one, now);
        buffer.writeInt(one->id);
        // Just the place in this list, counted from 1, not a lasting number of the comrade.
        buffer.writeShort(++sid);
        buffer.writeUtf(one->name);
        buffer.writeInt(one->headSid);
        buffer.writeInt(one->frameSid);
        buffer.writeByte(one->level);
        buffer.writeByte(0);
        buffer.writeInt(one->fightScore);
        // Seconds since the comrade has left the game: made up, since nobody notes when players leave.
        buffer.writeInt(isHere ? 0 : one->id * 7919 % secondsADay + 1);
        buffer.writeUtf("");
    }
}

// All that the game's list of comrades shows, but for the time since each has left: the game is told when this text
// changes.
std::string looksOf(const PlayerState& player, const std::vector<const PlayerState*>& recruits, int now)
{
    std::string looks;
    for (const PlayerState* one : recruits) {
        // The question mark stands for an absent comrade, so coming and going changes the text as
        // well.
        looks += one->name + (isPresent(*player.realm, *one, now) ? "" : "?");
        for (int number : { one->headSid, one->frameSid, one->level, one->fightScore })
            looks += "," + std::to_string(number);
    }
    return looks;
}

void writeRewards(const PlayerState& player, const std::vector<const PlayerState*>& recruits, IoBuffer& buffer)
{
    using enum ClaimState::State;
    std::map<int, int> times = earned(player, recruits);
    // The number of groups in the loop below; the two have to change together.
    buffer.writeShort(3);
    for (int group : { Recharge, Level, Combat }) {
        buffer.writeByte(group);
        buffer.writeByte(
            static_cast<int>(std::ranges::count_if(rewards, [group](const auto& entry) { return entry.second.group == group; })));
        for (const auto& [id, reward] : rewards) {
            if (reward.group != group)
                continue;
            int claimed = claimedOf(player, id);
            bool isTaken = claimed == reward.times;
            buffer.writeInt(id);
            buffer.writeShort(times[id]);
            buffer.writeShort(reward.times);
            // Reward 21 can be earned 20 times. With 4 earned and 1 claimed it is Claimable, and
            // the content below is for 3 times. With all 4 claimed it is NotClaimable, and the
            // content is for one time. Only 20 claims make it Claimed, with the content of all 20.
            buffer.writeByte(isTaken ? Claimed : claimed < times[id] ? Claimable : NotClaimable);
            buffer.writeUtf(std::to_string(reward.needed));
            // The qualified name reaches the function in namespace practice that writes a list of
            // rewards, rather than this one with the same name.
            practice::writeRewards(buffer, contentOf(reward, isTaken ? claimed : times[id] - claimed));
        }
    }
}

void writeAll(const PlayerState& player, IoBuffer& buffer, int now)
{
    std::vector<const PlayerState*> recruits = recruitsOf(player);
    writeComrades(player, recruits, buffer, now);
    writeRewards(player, recruits, buffer);
}

// A Veteran starts with up to 45 recruits, taken from the Strangers with odd ids; other players
// start with none.
void begin(PlayerState& player, int)
{
    constexpr std::size_t manyFriends = 45;
    ComradesState& state = player.part<ComradesState>();
    if (player.past == Past::Veteran)
        for (const PlayerState* one : player.realm->everybody())
            if (one->past == Past::Stranger && one->id % 2 && state.recruits.size() < manyFriends)
                state.recruits.push_back(one->id);
    // Gives told an entry for each reward, zeros included. If it stayed empty, the first tell
    // would take the zeros for a change and push everything.
    state.told = earned(player, recruitsOf(player));
}

void tell(PlayerState& player, std::vector<Push>& pushes, int now)
{
    ComradesState& comrades = player.part<ComradesState>();
    std::vector<const PlayerState*> recruits = recruitsOf(player);
    std::map<int, int> times = earned(player, recruits);
    const std::string looks = looksOf(player, recruits, now), before = std::exchange(comrades.looks, looks);
    // The flag is needed for the first recruit: the looks of an empty list are empty, too, so the
    // comparison alone would miss him. It stands on the left so that it is cleared in any case.
    bool isNew = std::exchange(comrades.hasNewRecruit, false) || (!before.empty() && looks != before);
    // Everything contains the list of comrades, so a change of the counts makes the smaller push
    // needless.
    if (std::exchange(comrades.told, times) != times)
        pushes.push_back(pushOf(ClientPort::comrade, ComradePush::Everything, [&](IoBuffer& push) { writeAll(player, push, now); }));
    else if (isNew)
        pushes.push_back(
            pushOf(ClientPort::comrade, ComradePush::Comrades, [&](IoBuffer& push) { writeComrades(player, recruits, push, now); }));
}

void claim(CommandRequest& request)
{
    PlayerState& player = request.player();
    int id = request.body.readShort();
    auto reward = rewards.find(id);
    std::vector<const PlayerState*> recruits = recruitsOf(player);
    int times = earned(player, recruits)[id];
    // An unknown id is caught here, before reward is used; the lookup in earned's map above merely
    // gave 0 for it.
    if (reward == rewards.end() || claimedOf(player, id) >= times)
        throw Refusal("comrade_award_unmet");
    // Pays all open times at once: 4 earned and 1 claimed bring the content 3 times. This has to
    // happen before claimed is raised, since the difference would be 0 afterwards.
    player.giveAll(contentOf(reward->second, times - claimedOf(player, id)));
    player.part<ComradesState>().claimed[id] = times;
    writeRewards(player, recruits, request.reply);
}

} // namespace

const PlayerState* followInvitation(PlayerState& newcomer, const std::string& code)
{
    // Nine digits are at most 999999999, which still fits into an int, so atoi can't overflow.
    constexpr std::size_t longestNumber = 9;
    if (code.empty() || code.size() > longestNumber || code.find_first_not_of("0123456789") != std::string::npos)
        return nullptr;
    const PlayerState* recruiter = newcomer.realm->find(std::atoi(code.c_str()));
    if (!recruiter)
        return nullptr;
    // A code that leads to nobody gives null, while a number that exists but can't be used is
    // refused with a reason.
    if (recruiter->id == newcomer.id)
        throw Refusal("comrade_own_number");
    if (newcomer.part<ComradesState>().recruiter)
        throw Refusal("comrade_already");
    if (recruiter->part<ComradesState>().recruits.size() >= FriendLimits::mostComrades)
        throw Refusal("comrades_full");
    // Set once and never replaced here: the check above refuses a second recruiter, so nobody
    // counts for two players.
    newcomer.part<ComradesState>().recruiter = recruiter->id;
    ComradesState& his = newcomer.realm->changeable(*recruiter).part<ComradesState>();
    his.recruits.push_back(newcomer.id);
    his.hasNewRecruit = true;
    return recruiter;
}

extern const Area comradesArea {
    .name = "comrades",
    .commands = { { { ServerPort::comrade, ComradeRequest::ClaimReward }, claim } },
    .player = { .kept = kept<ComradesState>, .begin = begin },
    .block = { { "comrades", writeAll } },
    .tell = tell,
};

} // namespace practice
