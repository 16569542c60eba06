// The arena: a ranking in which players fight for each other's places. Ships that fight here stay in port, and none is lost.

#include "common/ArenaRules.h"
#include "common/ClientPort.h"
#include "common/GemsAMinute.h"
#include "common/OpeningLevels.h"
#include "common/Pushes.h"
#include "server/LocalTime.h"
#include "server/activities/Week.h"
#include "server/arena/ArenaState.h"
#include "server/mail/MailboxState.h"
#include "server/mail/RewardMail.h"
#include "server/player/Growth.h"
#include "server/player/PlayerJson.h"
#include "server/sea/Deployment.h"
#include "server/sea/Duel.h"
#include "server/sea/InventedCaptains.h"
#include "server/tasks/Deeds.h"

#include <algorithm>
#include <set>

namespace practice {

template <class Archive> void fields(ArenaState& arena, Archive field)
{
    field("fleets", arena.fleets);
    field("day", arena.day);
    field("fights", arena.fights);
    field("isAwardTaken", arena.isAwardTaken);
    field("awardRank", arena.awardRank);
    field("waitsUntil", arena.waitsUntil);
}

template <class Archive> void fields(RematchState& rematch, Archive field)
{
    field("player", rematch.player);
    field("rival", rematch.rival);
    field("at", rematch.at);
}

template <class Archive> void fields(ArenaRankingState& arena, Archive field)
{
    field("places", arena.places);
    field("yesterday", arena.yesterday);
    field("day", arena.day);
    field("rematches", arena.rematches);
}

namespace {

using client::IoBuffer;

// A player's rank from 1; 0 if he isn't in the ranking.
int placeOf(const PlayerState& player) { return placeAmong(player.realm->part<ArenaRankingState>().places, player.id); }

// The fleets that defend a player's place in the arena. An invented player has saved none, so he fights with all his ships or with those
// that guard his port.
std::vector<FleetState> fleetsOf(const PlayerState& player)
{
    if (player.past == Past::Stranger)
        return fullFleetOf(player);
    return player.part<ArenaState>().fleets.empty() && !player.standingFleet.empty() ? player.defence : player.part<ArenaState>().fleets;
}

// Fills the arena's ranking with invented players, the strongest first.
void beginRanking(RealmState& realm, int now)
{
    constexpr std::size_t most = 120;
    std::vector<const PlayerState*> players;
    for (const PlayerState* player : realm.everybody())
        if (!player->standingFleet.empty() && player->level >= OpeningLevels::arena)
            players.push_back(player);
    std::ranges::sort(players,
        [](const PlayerState* a, const PlayerState* b) { return std::pair(a->fightScore, a->id) > std::pair(b->fightScore, b->id); });
    std::vector<int>& places = realm.part<ArenaRankingState>().places;
    std::size_t count = std::min(players.size(), most);
    for (std::size_t i = 0; i < count; ++i) // takes players from the whole range, from the strongest to the weakest
        places.push_back(players[i * players.size() / count]->id);
    realm.part<ArenaRankingState>().yesterday = places;
    realm.part<ArenaRankingState>().day = dayOf(now);
}

// The ranks of the players whom a player can challenge, near and far from his own. Players ten ranks further up are
// half as strong again, so at any rank he finds a strong opponent and an easy one. The best rank among them is half of
// his own, or two fights would bring him to the top.
std::vector<int> rivalsOf(const PlayerState& player)
{
    constexpr int distances[] { -12, -6, -2, 7, 18 };
    const int own = placeOf(player);
    const int all = static_cast<int>(player.realm->part<ArenaRankingState>().places.size());
    const int highest = std::max(own / 2, 1);
    std::set<int> ranks;
    for (int distance : distances) {
        int rank = std::clamp(own + distance, highest, all);
        while (rank == own || ranks.contains(rank))
            rank += distance < 0 ? 1 : -1;
        if (rank > 0 && rank <= all)
            ranks.insert(rank);
    }
    return { ranks.begin(), ranks.end() };
}

const PlayerState* playerAt(const RealmState& realm, int rank)
{
    return realm.find(realm.part<ArenaRankingState>().places[static_cast<std::size_t>(rank - 1)]);
}

std::string championsName(const RealmState& realm)
{
    const PlayerState* champion = championOf(realm);
    return champion ? champion->name : std::string();
}

template <class Write> void writeRanks(const RealmState& realm, IoBuffer& buffer, const std::vector<int>& ranks, Write writeMore)
{
    std::vector<std::pair<int, const PlayerState*>> players;
    for (int rank : ranks)
        if (const PlayerState* player = playerAt(realm, rank))
            players.emplace_back(rank, player);
    buffer.writeByte(static_cast<int>(players.size()));
    for (auto [rank, player] : players) {
        buffer.writeInt(rank);
        buffer.writeUtf(player->name);
        buffer.writeByte(player->level);
        writeMore(*player);
    }
}

void writeInfo(const PlayerState& player, IoBuffer& buffer)
{
    buffer.writeInt(placeOf(player));
    writeRanks(*player.realm, buffer, placeOf(player) ? rivalsOf(player) : std::vector<int>(), [](const PlayerState&) {});
}

// Lets two players fight in the arena. If the attacker wins, he gets the better place of the two. Players whom the server hasn't invented
// get a report by mail.
bool fight(PlayerState& attacker, const std::vector<FleetState>& fleets, PlayerState& defender, int now)
{
    std::vector<int>& places = attacker.realm->part<ArenaRankingState>().places;
    int own = placeOf(attacker), other = placeOf(defender);
    Battle battle(duelist(attacker, fleets), duelist(defender, fleetsOf(defender)), static_cast<unsigned>(now + attacker.id));
    std::vector<RewardState> loot = grownSpoils(rewardsIn(battle.attackerWins() ? "5,5000:10,10" : ""), attacker.level);
    attacker.giveAll(loot);
    Duel duel { battle, now, loot, own, other };
    if (attacker.past != Past::Stranger) // nobody reads the reports of invented players
        duel.report(attacker, ReportKind::Challenge, defender.name);
    if (defender.past != Past::Stranger)
        defender.news.reports.insert(duel.report(defender, ReportKind::Challenged, attacker.name).id);
    if (battle.attackerWins() && own > other)
        std::swap(places[static_cast<std::size_t>(own - 1)], places[static_cast<std::size_t>(other - 1)]);
    return battle.attackerWins();
}

// The fleets of an invented player who fights for his old place in the arena. If it is one of the best places, his fleets get more ships,
// or the winner would keep the place for ever.
std::vector<FleetState> rematchFleetOf(const PlayerState& rival, int place)
{
    constexpr int bestPlaces = 10, share = 10; // at the best places, a fleet grows by one ship for every `share` ships
    std::vector<FleetState> fleets = fleetsOf(rival);
    if (place <= bestPlaces)
        for (FleetState& fleet : fleets)
            fleet.count += fleet.count / share;
    return fleets;
}

void fightRematches(RealmState& realm, int now)
{
    std::vector<RematchState> due;
    std::erase_if(realm.part<ArenaRankingState>().rematches, [&](const RematchState& rematch) {
        if (rematch.at <= now)
            due.push_back(rematch);
        return rematch.at <= now;
    });
    for (const RematchState& rematch : due) {
        const PlayerState* rival = realm.find(rematch.rival);
        const PlayerState* player = realm.find(rematch.player);
        if (!rival || !player || placeOf(*player) > placeOf(*rival))
            continue;
        fight(realm.changeable(*rival), rematchFleetOf(*rival, placeOf(*player)), realm.changeable(*player), rematch.at);
    }
}

void advanceRanking(RealmState& realm, int now)
{
    fightRematches(realm, now);
    ArenaRankingState& arena = realm.part<ArenaRankingState>();
    if (std::exchange(arena.day, dayOf(now)) == dayOf(now))
        return;
    // removes deleted players whom earlier versions of the server have left in the ranking
    std::erase_if(arena.places, [&realm](int id) { return !realm.find(id); });
    arena.yesterday = arena.places;
}

int nextInRanking(const RealmState& realm)
{
    int midnight = realm.clock + secondsToMidnight(realm.clock);
    for (const RematchState& rematch : realm.part<ArenaRankingState>().rematches)
        midnight = std::min(midnight, rematch.at);
    return midnight;
}

// Removes a deleted player from the arena's ranking, since nobody could challenge his place any more.
void leave(RealmState& realm, const PlayerState& player, int) { std::erase(realm.part<ArenaRankingState>().places, player.id); }

int rankYesterday(const PlayerState& player) { return placeAmong(player.realm->part<ArenaRankingState>().yesterday, player.id); }
std::vector<RewardState> rewardsOf(const PlayerState& player, int rank) { return grown(arenaRewards(rank), player.level); }

void beginDay(PlayerState& player, int now)
{
    ArenaState& arena = player.part<ArenaState>();
    int before = std::exchange(arena.day, dayOf(now));
    if (before == arena.day)
        return;
    // The ranking may have begun a new day already, so an unclaimed reward is worked out from the rank that the game was told.
    if (const int rank = std::exchange(arena.awardRank, 0); rank && !arena.isAwardTaken)
        mailUnclaimed(player, "From the arena", "The day for your arena reward is over", rewardsOf(player, rank), now);
    arena.fights = 0;
    arena.waitsUntil = 0;
    arena.isAwardTaken = false;
    arena.hasNewDay = before != 0;
}

void tell(PlayerState& player, std::vector<Push>& pushes, int)
{
    ArenaState& arena = player.part<ArenaState>();
    arena.awardRank = rankYesterday(player);
    if (std::exchange(arena.hasNewDay, false))
        pushes.push_back(pushOf(ClientPort::news, NewsPush::ArenaDay, [&player](IoBuffer& push) { writeInfo(player, push); }));
    if (const std::string champion = championsName(*player.realm); std::exchange(arena.champion, champion) != champion)
        pushes.push_back(pushOf(ClientPort::news, NewsPush::ArenaNotice, [&champion](IoBuffer& push) { push.writeUtf(champion); }));
}

void sendInfo(CommandRequest& request) { writeInfo(request.player(), request.reply); }

void sendPage(CommandRequest& request)
{
    constexpr int length = 20;
    int first = length * request.body.readUnsignedByte() + 1;
    std::vector<int> ranks;
    for (int rank = first; rank < first + length && rank <= static_cast<int>(request.realm().part<ArenaRankingState>().places.size());
         ++rank)
        ranks.push_back(rank);
    writeRanks(request.realm(), request.reply, ranks, [&](const PlayerState& player) { request.reply.writeInt(player.fightScore); });
}

// Puts a newcomer into the arena's ranking, a little below players of the same strength.
void enter(const PlayerState& player)
{
    constexpr std::ptrdiff_t below = 10;
    std::vector<int>& places = player.realm->part<ArenaRankingState>().places;
    const std::ptrdiff_t deserved = std::ranges::count_if(places, [&player](int id) {
        const PlayerState* other = player.realm->find(id);
        return other && other->fightScore > player.fightScore;
    });
    places.insert(places.begin() + std::min(deserved + below, std::ssize(places)), player.id);
}

void saveFormation(CommandRequest& request)
{
    PlayerState& player = request.player();
    std::vector<FleetState> fleets = readSquadrons(request);
    if (player.level < OpeningLevels::arena)
        throw Refusal("not_now");
    checkShips(player, fleets);
    player.part<ArenaState>().fleets = fleets;
    if (placeOf(player) == 0)
        enter(player);
    request.reply.writeBoolean(true);
    writeInfo(player, request.reply);
}

void attack(CommandRequest& request)
{
    PlayerState& player = request.player();
    ArenaState& arena = player.part<ArenaState>();
    const PlayerState* other = request.realm().find(request.body.readUtf());
    if (arena.fleets.empty())
        throw Refusal("needFleet");
    if (arena.fights >= ArenaRules::fightsADay + player.vipLevel())
        throw Refusal("no_fights_left");
    if (arena.waitsUntil > now())
        throw Refusal("crews_rest");
    if (!other || !std::ranges::count(rivalsOf(player), placeOf(*other)))
        throw Refusal("ranking_error");
    PlayerState& rival = request.realm().changeable(*other);
    ++arena.fights;
    arena.waitsUntil = now() + ArenaRules::secondsBetweenFights;
    int before = placeOf(player);
    bool isWon = fight(player, fleetsOf(player), rival, now());
    if (isWon && placeOf(player) < before && !rival.standingFleet.empty() && !request.realm().isPlayed(rival))
        request.realm().part<ArenaRankingState>().rematches.push_back({ player.id, rival.id, now() + ArenaRules::secondsBetweenFights });
    note(player, Deed::ArenaFight);
    MailState& report = mailsOf(player).back();
    report.isRead = true;
    report.writeHead(request.reply);
    report.writeDetails(request.reply);
    request.reply.writeBoolean(true);
    writeInfo(player, request.reply);
}

void skipWait(CommandRequest& request)
{
    PlayerState& player = request.player();
    int seconds = player.part<ArenaState>().waitsUntil - now();
    if (seconds <= 0)
        return;
    player.payGems(begunMinutes(seconds) * gemsAMinute);
    player.part<ArenaState>().waitsUntil = 0;
}

void claimReward(CommandRequest& request)
{
    PlayerState& player = request.player();
    int rank = rankYesterday(player);
    if (rank == 0 || player.part<ArenaState>().isAwardTaken)
        throw Refusal("not_now");
    player.part<ArenaState>().isAwardTaken = true;
    request.award(rewardsOf(player, rank));
}

void sendRewards(CommandRequest& request)
{
    int rank = placeOf(request.player());
    writeRewards(request.reply, rank ? rewardsOf(request.player(), rank) : std::vector<RewardState>());
}

} // namespace

std::vector<RewardState> arenaRewards(int rank)
{
    constexpr struct {
        int last;
        const char* rewards; // money, gems and reputation
    } steps[] = { { 1, "5,200000:7,100:10,300" }, { 2, "5,160000:7,80:10,260" }, { 3, "5,130000:7,65:10,230" },
        { 10, "5,100000:7,50:10,200" }, { 20, "5,80000:7,40:10,160" }, { 50, "5,60000:7,30:10,120" }, { 100, "5,40000:7,20:10,80" } };
    const auto* step = std::ranges::find_if(steps, [rank](const auto& one) { return rank <= one.last; });
    return rewardsIn(step == std::end(steps) ? "5,20000:7,10:10,40" : step->rewards);
}

const PlayerState* championOf(const RealmState& realm)
{
    return realm.part<ArenaRankingState>().places.empty() ? nullptr : playerAt(realm, 1);
}

extern const Area arenaArea {
    .name = "arena",
    .commands = {
        { { ServerPort::arena, ArenaRequest::GetInfo }, sendInfo },
        { { ServerPort::arena, ArenaRequest::GetRanking }, sendPage },
        { { ServerPort::arena, ArenaRequest::ClaimReward }, claimReward },
        { { ServerPort::arena, ArenaRequest::Attack }, attack },
        { { ServerPort::arena, ArenaRequest::SaveFormation }, saveFormation },
        { { ServerPort::arena, ArenaRequest::SkipWait }, skipWait },
        { { ServerPort::arena, ArenaRequest::GetReward }, sendRewards },
    },
    .player = { .kept = kept<ArenaState>, .advance = beginDay },
    .realm = { .kept = kept<ArenaRankingState>, .begin = beginRanking, .advance = advanceRanking, .nextDue = nextInRanking },
    .block = {
        { "notice of the arena", [](const PlayerState& player, IoBuffer& buffer, int) { buffer.writeUtf(championsName(*player.realm)); } },
        { "arena rank", [](const PlayerState& player, IoBuffer& buffer, int) { buffer.writeInt(rankYesterday(player)); } },
        { "arena reward", [](const PlayerState& player, IoBuffer& buffer, int) { buffer.writeBoolean(player.part<ArenaState>().isAwardTaken); } },
        { "arena time",
            [](const PlayerState& player, IoBuffer& buffer, int now) { buffer.writeShort(std::max(player.part<ArenaState>().waitsUntil - now, 0)); } },
        { "arena fights", [](const PlayerState& player, IoBuffer& buffer, int) { buffer.writeByte(player.part<ArenaState>().fights); } },
        { "arena fleets", [](const PlayerState& player, IoBuffer& buffer, int) { writeFleets(buffer, player.part<ArenaState>().fleets); } },
    },
    .tell = tell,
    .gone = leave,
};

} // namespace practice
