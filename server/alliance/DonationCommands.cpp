/*
 * Takes members' donations and hands out what they earn. A donation is checked against the day's
 * limit and the table of steps, paid in resources or gems, and then passed to count, which credits
 * the player, the alliance and the chosen skill. The alliance's points of the week then decide
 * which box its members open and, on the week's last day, which prize their rank brings. Boxes and
 * prizes exclude each other in time through isCounted. Prizes that were not claimed go out through
 * mailRankRewards, which shares rankedWeek with the claim so that nobody is paid by both.
 */
#include "common/AllianceLimits.h"
#include "common/ClaimState.h"
#include "server/activities/Week.h"
#include "server/alliance/AllianceActs.h"
#include "server/alliance/AllianceCommands.h"
#include "server/alliance/AllianceState.h"
#include "server/mail/RewardMail.h"
#include "server/player/Growth.h"
#include "server/tasks/Deeds.h"

#include <algorithm>
#include <numeric>

namespace practice {

using client::IoBuffer;

namespace {

constexpr int kinds = 5; // kinds of resources, in the order of PlayerState::resources
constexpr int firstBag = 7070; // with a donation's points added, the sid of the bag with its reward
// Used for the reply of donateAll: 3 points gained are told as 15.
constexpr int honourAPoint = 5;

// Points, amount and gems are the plain values of the table. Whoever uses them multiplies by
// factor.
struct Step {
    int kind;
    int points;
    int amount;
    int gems;
};

// Finds the next donation of this kind today. Returns false if the player has made all of them.
bool findStep(const DonorState& donor, int kind, Step& step)
{
    // Read from the catalog at the first call and kept for as long as the server runs.
    static const std::vector<int> table = Catalog::shipped().rules("roleFactory").list("allianceDonate");
    constexpr std::size_t columns = 5;
    // Each row holds kind, steps already made today, points, amount and gems. An incomplete row at
    // the end is ignored.
    for (std::size_t i = 0; i + columns <= table.size(); i += columns)
        if (table[i] == kind && table[i + 1] == donor.steps[static_cast<std::size_t>(kind)]) {
            step = { kind, table[i + 2], table[i + 3], table[i + 4] };
            return true;
        }
    return false;
}

// While donations are doubled, price, points, number of bags and the day's limit all double
// together.
int factor(const MemberRequest& at) { return at.alliance.doubledUntil > at.now ? 2 : 1; }

// Can be negative: with a limit of 100, a player who made 150 points while it was doubled has -50
// left once the doubling ends. That is why isFull doesn't test for 0 alone.
int roomForPoints(const MemberRequest& at) { return AllianceLimits::pointsADay * factor(at) - at.player.part<DonorState>().points; }
bool isFull(const MemberRequest& at) { return roomForPoints(at) <= 0; }

bool canPay(const MemberRequest& at, const Step& step)
{
    // Multiplies in 64 bits, so that a large amount can't overflow when doubled.
    return at.player.resources[static_cast<std::size_t>(step.kind)] >= std::int64_t(step.amount) * factor(at);
}

// Doesn't check the stock itself; callers ask canPay first.
void payResources(MemberRequest& at, const Step& step)
{
    at.player.resources[static_cast<std::size_t>(step.kind)] -= std::int64_t(step.amount) * factor(at);
    at.player.news.resources = true;
}

// Reads where a donation goes: the sid of a skill, or 0 for the alliance itself.
int readTarget(MemberRequest& at)
{
    int sid = at.request.body.readShort();
    const Template* skill = sid ? Catalog::shipped().find("skillFactory", sid) : nullptr;
    if (sid == 0)
        return sid;
    int level = entryOf(at.alliance.skills, sid).level;
    // The alliance must reach both the skill's levelLimit and its present level: a skill at level
    // 5 with a limit of 3 needs an alliance of level 5. An unknown sid leaves skill null and ends
    // the test at once.
    bool isOpen = skill && skill->kind == "allianceSkill" && level < skill->number("maxLevel")
        && at.alliance.level >= std::max(skill->number("levelLimit"), level);
    if (!isOpen)
        throw Refusal("allianceSkillLevelMax");
    return sid;
}

// Counts a donation for the player and its target. Returns the sid of the bag that the player gets.
int count(MemberRequest& at, int target, const Step& step)
{
    constexpr int pointsABox = 15; // the game's text allianceBoxDescribe tells players the same number
    int points = step.points * factor(at);
    DonorState& donor = at.player.part<DonorState>();
    // Moves the player on to the next row that findStep will look for.
    ++donor.steps[static_cast<std::size_t>(step.kind)];
    donor.points += points;
    donor.pointsToBox += points;
    // Full boxes are paid out and the rest is kept: 10 points waiting and 8 new ones make 18,
    // which is one box and 3 points left.
    donor.boxes += donor.pointsToBox / pointsABox;
    donor.pointsToBox %= pointsABox;
    countPoints(at.realm, at.alliance, at.player.id, points, at.now);
    if (target)
        addSkillExp(at.realm, at.alliance, target, points, at.now);
    else
        addExp(at.realm, at.alliance, points, at.now);
    note(at.player, Deed::Donation);
    // The bag follows from the undoubled points. Doubling opens the same bag twice instead of
    // choosing another sid.
    int bag = firstBag + step.points;
    for (int i = 0; i < factor(at); ++i)
        at.player.openBag(bag);
    return bag;
}

void donate(CommandRequest& request)
{
    MemberRequest at(request);
    DonorState& donor = at.player.part<DonorState>();
    // Target, kind and the choice of gems must be read in this order, as the request's body is
    // read from front to back.
    int target = readTarget(at);
    int kind = request.body.readUnsignedByte();
    bool withGems = request.body.readBoolean();
    Step step {};
    // The range of kind is tested first, because findStep uses it as an index. Any room at all is
    // enough, so the last donation may go past the day's limit.
    if (kind >= kinds || isFull(at) || !findStep(donor, kind, step))
        throw Refusal("today typeGive is max");
    if (withGems && at.player.level < AllianceLimits::gemDonationLevel)
        throw Refusal("gem_donate_level_limit");
    if (withGems)
        at.player.payGems(step.gems * factor(at));
    else if (canPay(at, step))
        payResources(at, step);
    else
        throw Refusal("resource limit");
    int bag = count(at, target, step);
    request.reply.writeByte(kind);
    // donor is a reference, so the reply carries the counters as count has left them.
    request.reply.writeByte(donor.steps[static_cast<std::size_t>(kind)]);
    request.reply.writeByte(donor.boxes);
    request.reply.writeInt(donor.points);
    request.reply.writeInt(bag);
}

// Donates one step of each kind of resource that the player can pay, or only tells the price in gems.
void donateAll(CommandRequest& request)
{
    MemberRequest at(request);
    DonorState& donor = at.player.part<DonorState>();
    int target = readTarget(at);
    bool withGems = request.body.readBoolean();
    // Only requests with gems carry this second flag; false asks for the price alone. Without gems
    // the flag isn't read and the request is an order.
    bool isOrder = !withGems || request.body.readBoolean();
    std::vector<Step> steps;
    int room = roomForPoints(at);
    // Kinds are taken in their fixed order until the room is used up. With 5 points of room a step
    // of 8 is still taken, leaving -3, and the loop ends.
    for (int kind = 0; kind < kinds && room > 0; ++kind)
        if (Step step {}; findStep(donor, kind, step) && (withGems || canPay(at, step))) {
            steps.push_back(step);
            room -= step.points * factor(at);
        }
    if (steps.empty())
        throw Refusal("today typeGive is max");
    int gems = factor(at) * std::accumulate(steps.begin(), steps.end(), 0, [](int sum, const Step& step) { return sum + step.gems; });
    // The price is answered before the level is checked and before anything is paid or counted.
    if (!isOrder)
        return request.reply.writeShort(gems);
    if (withGems && at.player.level < AllianceLimits::gemDonationLevel)
        throw Refusal("gem_donate_level_limit");
    if (withGems)
        at.player.payGems(gems);
    int before = donor.points;
    IoBuffer counters;
    // The steps are all of different kinds, so paying for one can't use up what canPay found for
    // another.
    for (const Step& step : steps) {
        if (!withGems)
            payResources(at, step);
        count(at, target, step);
        counters.writeByte(step.kind);
        counters.writeByte(donor.steps[static_cast<std::size_t>(step.kind)]);
    }
    request.reply.writeByte(static_cast<int>(steps.size()));
    request.reply.write(counters.unread().data(), counters.length());
    request.reply.writeByte(donor.boxes);
    request.reply.writeInt(honourAPoint * (donor.points - before));
    // The gain is measured on the player's points, so it already includes the doubling.
    request.reply.writeByte(donor.points - before);
    request.reply.writeInt(donor.points);
}

void openDoubling(CommandRequest& request)
{
    constexpr int seconds = 1800;
    constexpr int pause = 3600;
    MemberRequest at(request, Deputy);
    if (at.alliance.coolsDownUntil > at.now)
        throw Refusal("donations_doubled");
    at.alliance.doubledUntil = at.now + seconds;
    // The pause starts when the doubling ends: opened at 10000, it lasts until 11800 and can be
    // opened again from 15400. The check above therefore also covers the time while it runs.
    at.alliance.coolsDownUntil = at.now + seconds + pause;
    at.alliance.note({ .type = AllianceEventState::DonationsDoubled, .at = at.now, .player = at.player.name });
    // Comes after both times are set, because the push reads them from the alliance.
    AllianceNews(at.realm, at.alliance, at.now).tellDoubling();
}

// One row for each box, in the order of openBox, with three possible rewards. The number of rows
// also sets the highest box.
constexpr const char* boxRewards[][3] = {
    { "5,20000", "8,2051,2", "1,20000" },
    { "5,50000", "8,2021,2", "2,50000" },
    { "7,10", "8,2009,2", "8,902,5" },
    { "7,30", "8,4002,1", "8,2022,3" },
};
// Places from first to last, both included. The tiers must stay in ascending order, because
// rankStatus takes the end of the last one as the lowest place with a prize.
constexpr struct {
    int first;
    int last;
    const char* rewards;
} tiers[] = { { 1, 1, "7,100:8,4003,1" }, { 2, 3, "7,60:8,4002,1" }, { 4, 10, "7,30:8,4001,1" } };

// Alliances are ranked by a week's donations. During the week's last day donations still count, but no box can be
// opened, and members can claim their prizes.
bool isCounted(int now) { return secondsToNextWeek(now) <= secondsADay; }

// The number of the box that is open. The more an alliance has donated in the week, the better its box.
int openBox(const AllianceState& alliance)
{
    constexpr int pointsABox = 300;
    // 650 points open box 2, and from 900 on it stays at 3, the last row.
    return std::min<int>(alliance.points / pointsABox, std::size(boxRewards) - 1);
}

// Shared by the overview of boxes and the reply to opening one, so both report the player's claims
// in one format.
void writeClaims(IoBuffer& reply, const MemberRequest& at)
{
    reply.writeByte(at.player.part<DonorState>().hasFreeBox);
    reply.writeShort(at.player.part<DonorState>().boxes);
    reply.writeByte(openBox(at.alliance));
}

void tellBoxes(MemberRequest& at)
{
    IoBuffer& reply = at.request.reply;
    // Sent as a point in time, not as seconds left.
    reply.writeInt(at.now + secondsToNextWeek(at.now));
    writeClaims(reply, at);
    reply.writeByte(static_cast<int>(std::size(tiers)));
    int type = 0;
    for (const auto& tier : tiers) {
        reply.writeShort(++type);
        for (int number : { tier.first, tier.last, 0 })
            reply.writeInt(number);
        reply.writeByte(0);
        writeRewards(reply, rewardsIn(tier.rewards));
    }
}

void takeBox(MemberRequest& at)
{
    DonorState& donor = at.player.part<DonorState>();
    if (isCounted(at.now))
        throw Refusal("boxes_counted");
    if (!donor.hasFreeBox && donor.boxes == 0)
        throw Refusal("boxes_taken");
    // The free box goes first. exchange returns the old flag, so a counted box is used up only if
    // the free one was already gone, and the check above guarantees that there is one.
    if (!std::exchange(donor.hasFreeBox, false))
        --donor.boxes;
    int box = openBox(at.alliance);
    const auto& chances = boxRewards[box];
    // The choice follows from time and counters, not from chance: at time 1000 with 20 points and
    // 1 box left, 1021 % 3 picks the second reward. The number of boxes is the one after this
    // opening.
    std::vector<RewardState> rewards
        = grown(rewardsIn(chances[static_cast<std::size_t>(at.now + donor.points + donor.boxes) % std::size(chances)]), at.player.level);
    at.player.give(rewards.front());
    IoBuffer list;
    writeRewards(list, rewards);
    IoBuffer& reply = at.request.reply;
    reply.writeByte(box);
    reply.write(list.unread().data(), list.length()); // the list has one reward
    reply.writeBoolean(false);
    writeClaims(reply, at);
}

// The map yields alliances by id and the sort is stable, so with equal points the lower id ranks
// first.
std::vector<const AllianceState*> byPoints(const RealmState& realm)
{
    std::vector<const AllianceState*> all;
    for (const auto& [id, alliance] : realm.part<AlliancesState>().all)
        all.push_back(&alliance);
    std::ranges::stable_sort(all, std::greater(), &AllianceState::points);
    return all;
}

// Compares addresses, so the alliance must be the realm's own object and not a copy. Places start
// at 1.
int placeOf(const std::vector<const AllianceState*>& all, const AllianceState& alliance)
{
    return static_cast<int>(std::ranges::find(all, &alliance) - all.begin()) + 1;
}

// A prize needs the week's last day, at least some points and a place within the tiers. It counts
// as claimed if rankedWeek is the present week.
ClaimState::State rankStatus(const MemberRequest& at)
{
    if (!isCounted(at.now) || at.alliance.points == 0 || placeOf(byPoints(at.realm), at.alliance) > std::rbegin(tiers)->last)
        return ClaimState::NotClaimable;
    return at.player.part<DonorState>().rankedWeek == weekOf(at.now) ? ClaimState::Claimed : ClaimState::Claimable;
}

void tellRanks(MemberRequest& at)
{
    std::vector<const AllianceState*> all = byPoints(at.realm);
    IoBuffer& reply = at.request.reply;
    reply.writeBoolean(true);
    reply.writeShort(placeOf(all, at.alliance));
    reply.writeUtf(at.alliance.name);
    reply.writeInt(at.alliance.points);
    reply.writeByte(rankStatus(at));
    reply.writeShort(static_cast<int>(all.size()));
    for (const AllianceState* alliance : all) {
        reply.writeUtf(alliance->name);
        reply.writeInt(alliance->points);
        reply.writeByte(0);
        reply.writeByte(alliance->level);
    }
}

void takeRankReward(MemberRequest& at)
{
    int place = placeOf(byPoints(at.realm), at.alliance);
    auto tier = std::ranges::find_if(tiers, [place](const auto& one) { return place >= one.first && place <= one.last; });
    if (rankStatus(at) != ClaimState::Claimable || tier == std::end(tiers))
        throw Refusal("not_now");
    // Marks the week as paid, which makes rankStatus refuse a second claim and mailRankRewards
    // pass the player over.
    at.player.part<DonorState>().rankedWeek = weekOf(at.now);
    at.request.award(rewardsIn(tier->rewards));
}

void answerAboutBoxes(CommandRequest& request)
{
    MemberRequest at(request);
    switch (request.body.readUnsignedByte()) {
    case AllianceRequest::GetBoxes:
        return tellBoxes(at);
    case AllianceRequest::OpenBox:
        return takeBox(at);
    case AllianceRequest::ClaimRankReward:
        return takeRankReward(at);
    case AllianceRequest::GetRanking:
        return tellRanks(at);
    }
    // Reached for any number that none of the cases handles.
    throw Refusal("connect server error");
}

} // namespace

// Expects the number of the week that has ended, to compare with rankedWeek. The ranking is taken
// from the points as they are now, so the call must come before they are cleared for the new week.
// Nothing here records that the mail was sent, so the caller has to call once for each week.
void mailRankRewards(RealmState& realm, int week, int now)
{
    const std::vector<const AllianceState*> ranking = byPoints(realm);
    for (const auto& tier : tiers)
        for (int place = tier.first; place <= std::min<int>(tier.last, std::ssize(ranking)); ++place) {
            const AllianceState& alliance = *ranking[static_cast<std::size_t>(place - 1)];
            for (const MemberState& member : alliance.members)
                if (const PlayerState* player = realm.find(member.id);
                    alliance.points > 0 && player && player->past != Past::Stranger && player->part<DonorState>().rankedWeek != week)
                    mailRewards(realm.changeable(*player), "For your alliance's place",
                        "The week is over. Its donations brought " + alliance.name + " to rank " + std::to_string(place)
                            + " of all alliances, and this is your prize.",
                        rewardsIn(tier.rewards), now);
        }
}

// Ties each request of the alliance port to its handler. The handlers are local to this unit, so
// this table is how the server reaches them.
Commands donationCommands()
{
    return {
        { { ServerPort::alliance, AllianceRequest::Donate }, donate },
        { { ServerPort::alliance, AllianceRequest::AboutBoxes }, answerAboutBoxes },
        { { ServerPort::alliance, AllianceRequest::DonateAll }, donateAll },
        { { ServerPort::alliance, AllianceRequest::OpenDoubling }, openDoubling },
    };
}

} // namespace practice
