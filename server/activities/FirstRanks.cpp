/*
 * Ranks all players by three values, for a week that runs for each player by himself. `advance`
 * keeps the player's values when his week ends, mails the prizes he hasn't taken once the time for
 * claims is over, and then starts afresh with the next week. Requests get their ranking from
 * `rankingOf`, which refuses when the time for claims is over and builds the places anew on each
 * call. `taken` is shared by claims and mail, so that no prize is given twice.
 */
#include "server/activities/FirstRanks.h"

#include "common/PromotionKind.h"
#include "server/RealmState.h"
#include "server/mail/RewardMail.h"
#include "server/player/PlayerJson.h"
#include "server/ranking/RankingState.h"
#include "server/tasks/Achievements.h"
#include "server/welfare/WelfareState.h"

#include <algorithm>

namespace practice {

template <class Archive> void fields(FirstRanksState& state, Archive field)
{
    field("firstDay", state.week.firstDay);
    field("results", state.results);
    field("taken", state.taken);
}

namespace {

using client::IoBuffer;

// The ranges follow each other without gaps from 1 to 200. Rank 0, which stands for no place, and
// ranks above 200 bring no prize.
const struct Prize {
    int first;
    int last;
    const char* award;
} prizes[] { { 1, 1, "7,300:8,4003,1:8,2022,5" }, { 2, 3, "7,200:8,4002,2:8,2022,3" }, { 4, 10, "7,100:8,4002,1:8,2021,5" },
    { 11, 50, "7,50:8,4001,2:8,2018,3" }, { 51, 100, "7,20:8,2018,2" }, { 101, 200, "5,50000:8,2018,1" } };

int powerOf(const PlayerState& player) { return static_cast<int>(player.fightScore); }

int starsOf(const PlayerState& player)
{
    constexpr int sumOfStars = 25, starsALevel = 5, variety = 7;
    // The id adds a little variety that stays the same on every call: level 12 and id 100 give 12
    // * 5 + 100 % 7 = 62.
    if (player.past == Past::Stranger) // invented captains have fought no battle of the campaign, so their stars are made up
        return player.level * starsALevel + player.id % variety;
    return static_cast<int>(achievementValue(player, sumOfStars));
}

// The keys are the ids that requests carry, and `results` and `taken` use them as well. `names`
// needs the same keys, because `names.at` throws for an id that it lacks.
const std::map<int, int (*)(const PlayerState&)> ranked { { 19, powerOf }, { 20, starsOf }, { 21, honourOf } };
const std::map<int, const char*> names { { 19, "First fleets" }, { 20, "First in stars" }, { 21, "First in honour" } };

void begin(PlayerState& player, int now) { player.part<FirstRanksState>().week = Week::of(player.past, now); }

struct Place {
    const PlayerState* player;
    int value;
};

// One of the three rankings, as one player sees it. His own result counts if his week is over; of all others, their present
// values count.
struct Ranking {
    Ranking(const PlayerState& player, int promotion)
    {
        // The id comes straight from a request, so an unknown one is refused before anything is
        // looked up with it.
        auto value = ranked.find(promotion);
        if (value == ranked.end())
            throw Refusal("Promotions_End");
        const auto& results = player.part<FirstRanksState>().results;
        for (const PlayerState* one : player.realm->everybody()) {
            // Kept results exist from the end of the player's week until the next one begins.
            // Until then his present value counts, like everybody else's.
            const bool hasResult = one->id == player.id && results.contains(promotion);
            places.push_back({ one, hasResult ? results.at(promotion) : value->second(*one) });
        }
        // Equal values are ordered by id, so no two players share a rank. Values 50, 70 and 70 of
        // the players 1, 9 and 4 give the order 4, 9, 1.
        std::ranges::sort(places, [](Place a, Place b) { return a.value != b.value ? a.value > b.value : a.player->id < b.player->id; });
        auto own = std::ranges::find(places, player.id, [](Place place) { return place.player->id; });
        // `ownRank` stays 0 for a player who isn't in the list, and `prizeOf` finds nothing for
        // that.
        if (own == places.end())
            return;
        ownRank = static_cast<int>(own - places.begin()) + 1;
        ownValue = own->value;
    }

    std::vector<Place> places;
    int ownRank = 0;
    int ownValue = 0;
};

// Returns null where the rank has no prize, so callers must check.
const Prize* prizeOf(int rank)
{
    const auto* prize = std::ranges::find_if(prizes, [rank](const Prize& one) { return one.first <= rank && rank <= one.last; });
    return prize == std::end(prizes) ? nullptr : prize;
}

void mailPrizes(PlayerState& player, int now)
{
    std::vector<RewardState> won;
    std::string ranks;
    for (auto [promotion, result] : player.part<FirstRanksState>().results) {
        // `insert` both asks whether the prize is still to be taken and marks it as taken, even if
        // the rank brings nothing. Rankings that were marked before get rank 0 and so no prize,
        // which lets `advance` call this again without mailing twice. The rank is the one at this
        // moment: the player's kept result against the others' present values.
        const int rank = player.part<FirstRanksState>().taken.insert(promotion).second ? Ranking(player, promotion).ownRank : 0;
        if (const Prize* prize = prizeOf(rank)) {
            std::ranges::copy(rewardsIn(prize->award), std::back_inserter(won));
            ranks += std::string(names.at(promotion)) + ": rank " + std::to_string(rank) + ". ";
        }
    }
    mailRewards(player, "For your first places", ranks + "The week is over, and these prizes were still waiting for you.", won, now);
}

// Keeps the player's values as his week ends: what he gains afterwards doesn't count for the rankings.
void advance(PlayerState& player, int now)
{
    FirstRanksState& state = player.part<FirstRanksState>();
    // The test for empty results makes sure that the values are kept once, and later calls don't
    // replace them with newer ones.
    if (!state.week.isOn(now) && state.results.empty())
        for (auto [promotion, value] : ranked)
            state.results[promotion] = value(player);
    // This must follow the step above, since the mail goes through `results`. If a long pause
    // skips the whole time for claims, both happen in the same call.
    if (!state.week.isForClaims(now))
        mailPrizes(player, now);
    // The reset comes last because it drops `results` and `taken`, which the mail needs. Only the
    // week, already moved on, is carried over.
    if (state.week.advance(now))
        state = { .week = state.week };
}

Ranking rankingOf(const PlayerState& player, int promotion)
{
    if (!player.part<FirstRanksState>().week.isForClaims(player.clock))
        throw Refusal("Promotions_End");
    return { player, promotion };
}

void tellPrizes(CommandRequest& request)
{
    const PlayerState& player = request.player();
    const int promotion = request.body.readShort();
    // 0 here means that the player has no place.
    request.reply.writeLongLong(rankingOf(player, promotion).ownRank);
    request.reply.writeByte(std::size(prizes));
    for (const Prize& prize : prizes) {
        request.reply.writeByte(prize.first);
        request.reply.writeByte(prize.last);
        writeRewards(request.reply, rewardsIn(prize.award));
    }
    const Week& week = player.part<FirstRanksState>().week;
    request.reply.writeInt(week.secondsLeft(player.clock));
    request.reply.writeBoolean(!week.isOn(player.clock) && !player.part<FirstRanksState>().taken.contains(promotion));
}

void givePrize(CommandRequest& request)
{
    PlayerState& player = request.player();
    const int promotion = request.body.readShort();
    const Prize* prize = prizeOf(rankingOf(player, promotion).ownRank);
    // The ranking can be seen during the week, but the prize has to wait until the player's own
    // week is over.
    if (!prize || player.part<FirstRanksState>().week.isOn(player.clock))
        throw Refusal("not_now");
    // Marked before the award is given; `mailPrizes` goes by the same set and leaves this ranking
    // out later.
    takeOnce(player.part<FirstRanksState>().taken, promotion);
    request.award(rewardsIn(prize->award));
}

void tellRanking(CommandRequest& request)
{
    constexpr std::size_t most = 100;
    Ranking ranking = rankingOf(request.player(), request.body.readShort());
    // The player's own rank and value were found before the list is cut, so someone at rank 250
    // still learns his place below. The cut also keeps each rank small enough for one byte.
    ranking.places.resize(std::min(ranking.places.size(), most));
    request.reply.writeInt(static_cast<int>(ranking.places.size()));
    int rank = 0;
    for (auto [player, value] : ranking.places) {
        request.reply.writeByte(++rank);
        request.reply.writeUtf(player->name);
        request.reply.writeByte(player->level);
        request.reply.writeInt(value);
    }
    request.reply.writeInt(ranking.ownRank);
    request.reply.writeInt(ranking.ownValue);
}

// The three promotions share this writer because the player has one week for all of them.
void writeWeek(const PlayerState& player, IoBuffer& buffer, int now) { player.part<FirstRanksState>().week.write(buffer, now); }

} // namespace

extern const Area firstRanksArea {
    .name = "first ranks",
    .commands = { { { ServerPort::activity, ActivityRequest::GetRankPrizes }, tellPrizes },
        { { ServerPort::activity, ActivityRequest::ClaimRankPrize }, givePrize },
        { { ServerPort::activity, ActivityRequest::GetFirstRanks }, tellRanking } },
    .player = { .kept = kept<FirstRanksState>, .begin = begin, .advance = advance },
    .promotions = { { PromotionKind::FirstFleets, writeWeek }, { PromotionKind::FirstInStars, writeWeek },
        { PromotionKind::FirstInHonour, writeWeek } },
};

} // namespace practice
