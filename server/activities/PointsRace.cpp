/*
 * Turns a player's fights into points for a timed race, gives awards for the points reached in
 * each match, and ranks players and alliances for prizes. count doesn't add up points fight by
 * fight: it works them out from the totals of deeds, less the totals noted for the round, and
 * statusOf, tell and the ranking read the result. Points stand still in the last 600 seconds of a
 * round, when prizes can be claimed. What is left after the round goes out by mail, the steps
 * through count and the prizes through mailPrizes.
 */
#include "server/activities/PointsRace.h"

#include "common/ClaimState.h"
#include "common/ClientPort.h"
#include "common/PromotionKind.h"
#include "common/Pushes.h"
#include "server/RealmState.h"
#include "server/alliance/AllianceState.h"
#include "server/mail/RewardMail.h"
#include "server/player/PlayerJson.h"
#include "server/tasks/Deeds.h"
#include "server/welfare/WelfareState.h"

#include <algorithm>

namespace practice {

template <class Archive> void fields(PointsRaceState& state, Archive field)
{
    field("round", state.round);
    field("countedFrom", state.countedFrom);
    field("points", state.points);
    field("steps", state.steps);
    field("places", state.places);
    field("told", state.told);
}

namespace {

using client::IoBuffer;

constexpr int type = PromotionKind::PointsRace;
constexpr int forClaims = 600; // seconds between the end of the fights and the end of the round
using enum ClaimState::State;

constexpr int steps[] { 20, 50, 100, 200 }; // points in a match that each step asks for
// Goes with steps by index: the first award is for 20 points, the last for 200. Both lists need
// the same length.
constexpr const char* stepAwards[] { "7,10:5,10000", "7,15:8,2021,2", "7,20:8,2018,3", "7,40:8,2022,2" };

// The type is the key in the saved maps and part of the numbers in the saved set of steps, so it
// has to stay the same for a match even if the order here changes.
const struct Match {
    int type;
    Deed deed;
    int points; // points for one fight, as the match's text says
    const char* text; // key of the match's text
} matches[] {
    { 1, Deed::Boss, 40, "race_text_1" },
    { 2, Deed::AllianceBoss, 40, "race_text_2" },
    { 3, Deed::ArenaFight, 40, "race_text_3" },
    { 4, Deed::Convoy, 10, "race_text_4" },
};

// The ranges join without a gap from 1 to 100, which is also the length of the ranking, so every
// place that is listed has a prize.
const struct Prize {
    int first;
    int last;
    const char* award;
} prizes[] { { 1, 1, "7,200:8,4003,1" }, { 2, 3, "7,120:8,4002,2" }, { 4, 10, "7,60:8,4002,1" }, { 11, 50, "7,30:8,4001,2" },
    { 51, 100, "7,10:8,2021,2" } };
constexpr std::size_t places = 100;

Round roundNow(const PlayerState& player) { return roundOf(*player.realm, type, player.clock); }
int fightsEnd(const Round& round) { return round.endsAt - forClaims; }

int pointsIn(const PlayerState& player, const Match& match) { return entryOf(player.part<PointsRaceState>().points, match.type); }

// Looks for a claim first, since the points stay high after one. A step is saved as 10 * match +
// step, so step 2 of match 3 is 32; this keeps the numbers apart as long as a match has at most
// ten steps.
int statusOf(const PlayerState& player, const Match& match, int step)
{
    if (player.part<PointsRaceState>().steps.contains(10 * match.type + step))
        return Claimed;
    return pointsIn(player, match) >= steps[step] ? Claimable : NotClaimable;
}

// Marks each step as taken while collecting its award. count calls this again and again while no
// round is on, and the marks keep later calls from mailing the same step twice.
void mailSteps(PlayerState& player, int now)
{
    std::vector<RewardState> won;
    for (const Match& match : matches)
        for (int step = 0; step < static_cast<int>(std::size(steps)); ++step)
            if (statusOf(player, match, step) == Claimable && player.part<PointsRaceState>().steps.insert(10 * match.type + step).second)
                std::ranges::copy(rewardsIn(stepAwards[step]), std::back_inserter(won));
    mailUnclaimed(player, "From the points race", "The points race is over", won, now);
}

// Works out the player's points from his fights in this round. Those in its last ten minutes bring none.
void count(PlayerState& player, int now)
{
    PointsRaceState& state = player.part<PointsRaceState>();
    const Round round = roundOf(*player.realm, type, now);
    // This has to come before the reset below, which wipes the points and claims of the old round
    // that mailSteps needs.
    if (state.round != round.number || !round.isOn(now))
        mailSteps(player, now);
    if (state.round != round.number) {
        // Everything but the round's number starts empty, including the claims and the points last
        // told. The totals of deeds noted next become the zero line for this round.
        state = { .round = round.number };
        for (const Match& match : matches)
            state.countedFrom[match.type] = timesOf(player, match.deed);
    }
    // Setting the points anew rather than adding to them makes repeated calls harmless. With 3
    // arena fights noted at the start and 7 now, the match has 40 * (7 - 3) = 160 points, enough
    // for the steps at 20, 50 and 100. Once the fights end, the last result stays.
    if (now < fightsEnd(round))
        for (const Match& match : matches)
            state.points[match.type] = match.points * (timesOf(player, match.deed) - state.countedFrom[match.type]);
}

// The steps of a match and the prizes of a ranking share this layout. Both callers pass three
// numbers, and a different count would shift all that follows in the buffer.
void writeStep(IoBuffer& buffer, int number, std::initializer_list<int> numbers, int status, const char* award)
{
    buffer.writeShort(number);
    for (int one : numbers)
        buffer.writeInt(one);
    buffer.writeByte(status);
    writeRewards(buffer, rewardsIn(award));
}

void write(const PlayerState& player, const Round& round, IoBuffer& buffer, int)
{
    constexpr int count = std::size(steps);
    for (int number : { round.startsAt - 1, fightsEnd(round), round.endsAt, 0, 0 })
        buffer.writeInt(number);
    buffer.writeByte(std::size(matches));
    for (const Match& match : matches) {
        buffer.writeByte(match.type);
        buffer.writeInt(pointsIn(player, match));
        buffer.writeUtf(match.text);
        buffer.writeShort(count);
        for (int step = 0; step < count; ++step)
            writeStep(buffer, step, { step + 1, count, steps[step] }, statusOf(player, match, step), stepAwards[step]);
    }
}

// Tells the game about matches whose points have changed since the last push. count runs first so
// that the comparison sees the latest fights. A claim alone changes no points and so causes no
// push.
void tell(PlayerState& player, std::vector<Push>& pushes, int now)
{
    count(player, now);
    if (!roundOf(*player.realm, type, now).isOn(now))
        return;
    std::vector<const Match*> changed;
    // The exchange notes the new points as it compares them, so a change is told once. A match
    // that was never told starts from 0 and stays silent until it has points.
    for (const Match& match : matches)
        if (int points = pointsIn(player, match); std::exchange(player.part<PointsRaceState>().told[match.type], points) != points)
            changed.push_back(&match);
    if (changed.empty())
        return;
    pushes.push_back(pushOf(ClientPort::activity, ActivityPush::RaceScores, [&](IoBuffer& push) {
        push.writeInt(0);
        push.writeInt(0);
        push.writeByte(static_cast<int>(changed.size()));
        for (const Match* match : changed) {
            push.writeByte(match->type);
            push.writeInt(pointsIn(player, *match));
            push.writeShort(std::size(steps));
            for (int step = 0; step < static_cast<int>(std::size(steps)); ++step) {
                push.writeShort(step);
                push.writeByte(statusOf(player, *match, step));
            }
        }
    }));
}

struct Place {
    std::string name;
    int points;
    int level;
};

// Some captains whom the server has invented earn points, too, more and more as the round goes on.
int pointsOf(const PlayerState& player, const Round& round, int now)
{
    // An invented captain's points follow from his id, the round and the time alone, so they need
    // no saved state and come out the same on each call.
    if (player.past == Past::Stranger) {
        constexpr int most = 97, mostFights = 20, pointsAFight = 40;
        // Lets about a third of these captains take part, and a different third in the next round.
        if ((player.id + round.number) % 3)
            return 0;
        const int zeal = (player.id * 37 + round.number * 61) % most;
        const int end = fightsEnd(round) - round.startsAt;
        // Zeal enters as a cube, so few captains get far. At the end of the fights, zeal 96 gives
        // 19 fights and 760 points, but zeal 48 gives 2 fights and 80 points. The divisions round
        // down from left to right, so a new order of the factors changes the results. The product
        // with the seconds fits an int for rounds of up to about 13 days, and the round must last
        // longer than its 600 seconds for claims.
        return mostFights * zeal * zeal / most * zeal / most * std::min(now - round.startsAt, end) / (most * end) * pointsAFight;
    }
    int points = 0;
    // Points saved in another round count as none, even if the player's state hasn't been reset
    // yet.
    if (player.part<PointsRaceState>().round == round.number)
        for (const Match& match : matches)
            points += pointsIn(player, match);
    return points;
}

// Only members who have points themselves can take their alliance's prize.
bool hasPoints(const PlayerState& player) { return pointsOf(player, roundNow(player), player.clock) > 0; }

std::vector<Place> ranking(const RealmState& realm, bool isOfAlliances, int now)
{
    const Round round = roundOf(realm, type, now);
    std::vector<Place> ranked;
    std::map<int, int> points; // each player's points, by id
    for (const PlayerState* player : realm.everybody()) {
        // Each player's points are noted even for the ranking of alliances, which sums them up by
        // member below.
        points[player->id] = pointsOf(*player, round, now);
        if (!isOfAlliances && points[player->id] > 0)
            ranked.push_back({ player->name, points[player->id], player->level });
    }
    for (const auto& [id, alliance] : realm.part<AlliancesState>().all) {
        int sum = 0;
        for (const MemberState& member : alliance.members)
            sum += points[member.id];
        if (isOfAlliances && sum > 0)
            ranked.push_back({ alliance.name, sum, alliance.level });
    }
    // A stable sort leaves equals in the order in which they were added, so a tie doesn't change
    // places between calls that see the same order.
    std::ranges::stable_sort(ranked, std::greater(), &Place::points);
    ranked.resize(std::min(ranked.size(), places));
    return ranked;
}

std::string nameIn(const PlayerState& player, bool isOfAlliances)
{
    return isOfAlliances ? player.realm->part<AlliancesState>().nameOf(player.id) : player.name;
}

// Sends the prizes first, then the places. List 0 holds players, and any other number alliances.
void sendRanking(CommandRequest& request)
{
    const int list = request.body.readByte();
    const PlayerState& player = request.player();
    const std::string own = nameIn(player, list);
    request.reply.writeShort(1);
    request.reply.writeByte(list);
    request.reply.writeShort(std::size(prizes));
    int number = 0;
    for (const Prize& prize : prizes)
        writeStep(request.reply, number++, { prize.first, prize.last, 0 }, NotClaimable, prize.award);
    const std::vector<Place> ranked = ranking(request.realm(), list, player.clock);
    const bool canClaim = player.clock >= fightsEnd(roundNow(player)) && hasPoints(player);
    const int status = player.part<PointsRaceState>().places.contains(list) ? Claimed : canClaim ? Claimable : NotClaimable;
    request.reply.writeShort(static_cast<int>(ranked.size()));
    for (const Place& place : ranked) {
        request.reply.writeUtf(place.name);
        request.reply.writeInt(place.points);
        // Only a row with the player's own name, or his alliance's, carries the status of his
        // claim.
        request.reply.writeByte(place.name == own ? status : NotClaimable);
        request.reply.writeByte(place.level);
    }
}

// takeOnce stands before the gift, so that nothing is handed out if it refuses.
void give(PlayerState& player, std::set<int>& taken, int number, const char* award)
{
    takeOnce(taken, number);
    player.giveAll(rewardsIn(award));
}

// The rank of the player or alliance with this name, from 1; 0 if the ranking doesn't list the name.
int rankIn(const std::vector<Place>& ranked, const std::string& name) { return placeAmong(ranked, name, &Place::name); }

// Rank 7 falls into the range from 4 to 10. A name that isn't listed has rank 0, which lies below
// every range and gives a null pointer.
const Prize* prizeIn(const std::vector<Place>& ranked, const std::string& name)
{
    const int place = rankIn(ranked, name);
    const auto* prize = std::ranges::find_if(prizes, [place](const Prize& one) { return one.first <= place && place <= one.last; });
    return prize == std::end(prizes) ? nullptr : prize;
}

// Mails the prizes that players haven't taken by the end of the round.
void mailPrizes(RealmState& realm, int now)
{
    const Round round = roundOf(realm, type, now);
    if (round.isOn(now))
        return;
    static constexpr std::pair<int, const char*> lists[] = { { 0, "Your rank in the race" }, { 1, "Your alliance's rank in the race" } };
    for (const auto& [list, title] : lists) {
        std::vector<Place> ranked;
        for (const PlayerState* one : realm.everybody()) {
            // Invented captains get no mail. Players without points are passed over for both
            // lists, in line with hasPoints.
            if (one->past == Past::Stranger || pointsOf(*one, round, now) == 0 || one->part<PointsRaceState>().places.contains(list))
                continue;
            // The ranking is worked out when the first player needs it, so a call with nobody left
            // to serve doesn't sort anything. The marks set below don't touch the points it rests
            // on.
            if (ranked.empty())
                ranked = ranking(realm, list, now);
            PlayerState& player = realm.changeable(*one);
            // The mark is set before the prize is looked up, so a player whose rank earns nothing
            // isn't looked at again either.
            player.part<PointsRaceState>().places.insert(list);
            const std::string name = nameIn(player, list);
            if (const Prize* prize = prizeIn(ranked, name))
                mailRewards(player, title,
                    "The points race is over. " + (name == player.name ? "You" : name) + " reached rank "
                        + std::to_string(rankIn(ranked, name)) + ", and this is the prize.",
                    rewardsIn(prize->award), now);
        }
    }
}

// The server works out the player's place itself and ignores the one that the game sends.
void givePrize(CommandRequest& request)
{
    PlayerState& player = request.player();
    checkIsOn(player, type);
    const int list = request.body.readByte();
    // The number goes into the set of claims, so only the two that mailPrizes looks for may pass.
    if (list != 0 && list != 1)
        throw Refusal("not_now");
    const Prize* prize = prizeIn(ranking(request.realm(), list, player.clock), nameIn(player, list));
    if (!prize || !hasPoints(player) || player.clock < fightsEnd(roundNow(player)))
        throw Refusal("not_now");
    give(player, player.part<PointsRaceState>().places, list, prize->award);
}

void giveStep(CommandRequest& request)
{
    PlayerState& player = request.player();
    checkIsOn(player, type);
    const int wanted = request.body.readByte();
    const int step = request.body.readByte();
    const auto* match = std::ranges::find(matches, wanted, &Match::type);
    if (match == std::end(matches) || step < 0 || step >= static_cast<int>(std::size(steps)))
        throw Refusal("not_now");
    // A step that is already claimed passes this check and is left to takeOnce in give.
    if (statusOf(player, *match, step) == NotClaimable)
        throw Refusal("round_over");
    give(player, player.part<PointsRaceState>().steps, 10 * wanted + step, stepAwards[step]);
}

} // namespace

extern const Area pointsRaceArea {
    .name = "points race",
    .commands = {
        { { ServerPort::race, RaceRequest::GetRanking }, sendRanking },
        { { ServerPort::race, RaceRequest::ClaimPrize }, givePrize },
        { { ServerPort::race, RaceRequest::ClaimStep }, giveStep },
    },
    .player = { .kept = kept<PointsRaceState>, .advance = count },
    .realm = { .advance = mailPrizes, .nextDue = [](const RealmState& realm) { return nextEnd(realm, type); } },
    .tell = tell,
    .activities = { { type, write } },
};

} // namespace practice
