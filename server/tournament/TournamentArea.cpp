// The tournament between the captains of all servers. It takes half an hour, and then the next one begins. Ships stay in port,
// and none is lost. The captains of other servers are invented, and a battle between two of them is fought again when somebody
// reads its report.

#include "common/ClientPort.h"
#include "common/Prices.h"
#include "common/Pushes.h"
#include "server/LocalTime.h"
#include "server/Realm.h"
#include "server/alliance/AllianceState.h"
#include "server/player/PlayerJson.h"
#include "server/sea/Deployment.h"
#include "server/tournament/Tournament.h"

#include <algorithm>
#include <numeric>
#include <ranges>

namespace practice {

// Hands each member to the archive under a fixed name. A member that is missing from such a list
// isn't kept with the rest.
template <class Archive> void fields(CaptainState& captain, Archive field)
{
    field("id", captain.id);
    field("name", captain.name);
    field("server", captain.server);
    field("country", captain.country);
    field("picture", captain.picture);
    field("level", captain.level);
    field("power", captain.power);
    field("won", captain.won);
}

template <class Archive> void fields(PairingState& pairing, Archive field)
{
    field("id", pairing.id);
    field("at", pairing.at);
    field("first", pairing.first);
    field("second", pairing.second);
    field("seed", pairing.seed);
    field("result", pairing.result);
    field("firstWins", pairing.firstWins);
    field("lost", pairing.lost);
    field("sailed", pairing.sailed);
    field("details", pairing.details);
}

template <class Archive> void fields(CupStageState& stage, Archive field)
{
    field("seats", stage.seats);
    field("pairings", stage.pairings);
}

// The step and the last pairing id belong to what is kept, so that a cup read back goes on with
// its next step and with unused ids.
template <class Archive> void fields(CupState& cup, Archive field)
{
    field("number", cup.number);
    field("startsAt", cup.startsAt);
    field("step", cup.step);
    field("lastPairing", cup.lastPairing);
    field("finalists", cup.finalists);
    field("stages", cup.stages);
}

// The number tells which tournament the fleets, bets and rewards belong to.
template <class Archive> void fields(TournamentState& tournament, Archive field)
{
    field("number", tournament.number);
    field("attack", tournament.attack);
    field("defence", tournament.defence);
    field("qualifying", tournament.qualifying);
    field("hasNewReports", tournament.hasNewReports);
    field("bets", tournament.bets);
    field("betReward", tournament.betReward);
    field("rankReward", tournament.rankReward);
}

namespace {

using client::IoBuffer;

// Adds up squadrons of the same ship: 100 and 50 with one sid count as 150.
std::map<int, int> shipsIn(const std::vector<FleetState>& fleets)
{
    std::map<int, int> ships;
    for (const FleetState& fleet : fleets)
        ships[fleet.sid] += fleet.count;
    return ships;
}

// Refuses squadrons that are larger than the player's officers can lead. Squadrons that are saved already may stay as they are.
void checkSize(const PlayerState& player, const std::vector<FleetState>& fleets, const TournamentState& saved)
{
    // A match in either saved list is enough, so an unchanged squadron can also move between
    // attack and defence.
    for (const FleetState& squadron : fleets)
        if (!fits(player, squadron) && !std::ranges::count(saved.attack, squadron) && !std::ranges::count(saved.defence, squadron))
            throw Refusal("squadron_smaller");
}

// Whether the player has these ships. Ships in a fleet that he has saved before also count while they are at sea.
bool maySave(const PlayerState& player, const std::vector<FleetState>& fleets, const std::vector<FleetState>& saved)
{
    // With 100 ships of a kind saved, 80 pass at once, while 120 need all 120 to be there now. A
    // kind that wasn't saved counts as 0 and is looked up as well.
    std::map<int, int> before = shipsIn(saved);
    return std::ranges::all_of(shipsIn(fleets), [&](const auto& ships) {
        auto [sid, count] = ships;
        return before[sid] >= count || player.hasShips({ { .sid = sid, .count = count } });
    });
}

void saveFleets(CommandRequest& request)
{
    PlayerState& player = request.player();
    // The defence comes first in the request. Both lists are read before any check, and nothing is
    // saved until all checks have passed.
    std::vector<FleetState> defence = readPlacesLast(request.body), attack = readPlacesLast(request.body);
    if (player.level < lowestTournamentLevel)
        throw Refusal("not_now");
    if (!canSaveFleets(player, now()))
        throw Refusal("round_begun");
    TournamentState& own = tournamentOf(player);
    // Attack and defence are checked separately, so the same ships can serve in both.
    if ((attack.empty() && defence.empty()) || !maySave(player, attack, own.attack) || !maySave(player, defence, own.defence))
        throw Refusal("needFleet");
    checkSize(player, attack, own);
    checkSize(player, defence, own);
    // A missing list is filled from the other one. After this both have squadrons, and the player
    // counts as a participant.
    own.attack = attack.empty() ? defence : attack;
    own.defence = defence.empty() ? attack : defence;
    request.reply.writeInt(player.id);
}

void sendReport(CommandRequest& request)
{
    const PlayerState& player = request.player();
    int id = request.body.readInt();
    bool isAttack = request.body.readBoolean();
    // Returns whether a report was written. A fight that is still to come, or one without an
    // opponent, has no battle to show.
    auto sendFrom = [&](const std::vector<PairingState>& pairings) {
        auto found = std::ranges::find(pairings, id, &PairingState::id);
        if (found == pairings.end() || found->result == PairingState::NotFought || !found->second)
            return false;
        writeBattle(request.realm(), *found, isAttack, request.reply);
        return true;
    };
    // A player can read his own qualifying fights and all fights of the finals. Pairing ids don't
    // repeat, so the search can stop at the first list that has the id.
    if (!sendFrom(tournamentOf(player).qualifying)
        && std::ranges::none_of(request.realm().part<CupState>().stages, sendFrom, &CupStageState::pairings))
        throw Refusal("not_now");
}

void bet(CommandRequest& request)
{
    constexpr int most = 2000; // gems that a player can bet in one tournament
    PlayerState& player = request.player();
    const CupState& cup = request.realm().part<CupState>();
    int captain = request.body.readInt();
    int gems = request.body.readInt();
    const auto* stake = std::ranges::find(Prices::bets, gems, &Prices::Bet::gems);
    if (!canBet(cup, now()))
        throw Refusal("round_begun");
    // The amount must be one of the listed stakes. The test for the end of the list comes first,
    // because the VIP level is read from the entry found.
    if (stake == std::end(Prices::bets) || player.vipLevel() < stake->vipLevel
        || !std::ranges::count(cup.finalists, captain, &CaptainState::id))
        throw Refusal("not_now");
    std::map<int, int>& bets = tournamentOf(player).bets;
    auto all = bets | std::views::values;
    // The sum starts with the new stake: with 1800 gems already bet, another 200 just fits, and
    // 300 is refused.
    if (std::accumulate(all.begin(), all.end(), gems) > most)
        throw Refusal("tournament_stakes_full");
    // Payment comes before the entry, so a refused payment leaves no stake behind. A second bet on
    // the same captain adds to the first.
    player.payGems(gems, true);
    bets[captain] += gems;
    writeBets(player, request.reply);
}

void claimReward(CommandRequest& request)
{
    PlayerState& player = request.player();
    TournamentState& own = tournamentOf(player);
    int type = request.body.readUnsignedByte();
    // Any type but 0 means the reward for the place. The place itself is worked out here and not
    // taken from the request.
    int& status = type == 0 ? own.betReward : own.rankReward;
    if (status != TournamentState::Claimable)
        throw Refusal("round_over");
    // Marked before the reward is given, so a repeated request is refused and mailRest doesn't
    // send the reward again.
    status = TournamentState::Claimed;
    player.giveAll(tournamentRewards(player, type == 0 ? 0 : placeReward(player)));
    request.reply.writeByte(type);
}

// The client sends the new value itself; qualify sets the flag again after each round.
void markReports(CommandRequest& request) { tournamentOf(request.player()).hasNewReports = request.body.readBoolean(); }

// The gems that all players together have bet on each captain, by his id
std::map<int, int> betsOfAll(const RealmState& realm)
{
    std::map<int, int> all;
    for (const PlayerState* player : realm.met())
        for (auto [captain, gems] : tournamentOf(*player).bets)
            all[captain] += gems;
    return all;
}

// How popular a captain is: an invented number, and the gems that players have bet on the captain
int popularityOf(const CaptainState& captain, const std::map<int, int>& bets)
{
    // For power 8000 and id 10 this is 8000 / 80 * (5 + 3) = 800, plus the gems. The id makes
    // captains of equal power differ, with a factor from 5 to 11 for ids that aren't negative.
    return captain.power / 80 * (5 + captain.id % 7) + entryOf(bets, captain.id);
}

// Writes how far a captain has come: 1 for a finalist, 2 for the champion, or 3 for all others. Then writes how many captains were
// left in the last round of the finals that he has reached.
void writeProgress(const CaptainState& captain, bool isFinalist, IoBuffer& buffer)
{
    // Must agree with the number of seats that chooseFinalists fills.
    constexpr int finalists = 64;
    bool isChampion = captain.won == Timetable::stages;
    buffer.writeByte(!isFinalist ? 3 : isChampion ? 2 : 1);
    // Each round won halves the number: 64 with none, 8 with 3, and 1 for the champion.
    buffer.writeShort(isFinalist ? finalists >> captain.won : 0);
}

bool isFinalist(const RealmState& realm, int id) { return std::ranges::count(realm.part<CupState>().finalists, id, &CaptainState::id) > 0; }

void sendPopularity(CommandRequest& request)
{
    constexpr std::size_t most = 50;
    const PlayerState& player = request.player();
    // Sorts a copy, because the order of the cup's own list gives the seats of the first stage.
    std::vector<CaptainState> captains = request.realm().part<CupState>().finalists;
    const std::map<int, int> bets = betsOfAll(request.realm());
    std::ranges::stable_sort(captains, std::greater(), [&](const CaptainState& captain) { return popularityOf(captain, bets); });
    std::size_t count = std::min(captains.size(), most);
    request.reply.writeByte(static_cast<int>(count));
    for (std::size_t i = 0; i < count; ++i) {
        request.reply.writeByte(static_cast<int>(i) + 1);
        request.reply.writeInt(captains[i].id);
        request.reply.writeUtf(captains[i].name);
        writeProgress(captains[i], true, request.reply);
        request.reply.writeInt(popularityOf(captains[i], bets));
    }
    // The reply ends after this flag for a player who doesn't take part.
    bool takesPart = !tournamentOf(player).attack.empty();
    request.reply.writeBoolean(takesPart);
    if (!takesPart)
        return;
    // Looks through all finalists and not just the 50 listed, so a player further down still
    // learns his place. Place 0 stands for a participant who isn't a finalist.
    const int place = placeAmong(captains, player.id, &CaptainState::id);
    request.reply.writeByte(place);
    request.reply.writeInt(player.id);
    CaptainState self = captainOf(request.realm(), player.id);
    writeProgress(self, place > 0, request.reply);
    request.reply.writeInt(place ? popularityOf(self, bets) : 0);
}

void sendCaptain(CommandRequest& request)
{
    CaptainState captain = captainOf(request.realm(), request.body.readInt());
    // An empty name means that there is no captain with this id.
    if (captain.name.empty())
        throw Refusal("not_now");
    request.reply.writeShort(headSidOf(request.realm(), captain.id));
    request.reply.writeUtf(captain.name);
    request.reply.writeInt(popularityOf(captain, betsOfAll(*request.player().realm)));
    request.reply.writeInt(captain.power);
    for (const std::string& text : { captain.server, captain.country, request.realm().part<AlliancesState>().nameOf(captain.id) })
        request.reply.writeUtf(text);
    writeProgress(captain, isFinalist(request.realm(), captain.id), request.reply);
}

void writeRecord(const PlayerState& player, IoBuffer& buffer, int)
{
    // Below the necessary level the record consists of this flag alone.
    bool isShown = player.level >= lowestTournamentLevel;
    buffer.writeBoolean(isShown);
    if (isShown)
        writeTournament(player, buffer);
}

// Sends every new tournament once to each player who has the necessary level.
void tell(PlayerState& player, std::vector<Push>& pushes, int)
{
    // Reads the stored part directly. tournamentOf would already note the present tournament, the
    // numbers would then agree, and nothing would be sent.
    if (player.level < lowestTournamentLevel || player.part<TournamentState>().number == player.realm->part<CupState>().number)
        return;
    tournamentOf(player); // notes that the player knows this tournament
    pushes.push_back(
        pushOf(ClientPort::tournament, TournamentPush::Everything, [&player](IoBuffer& push) { writeTournament(player, push); }));
}

} // namespace

// Serves the tournament between the captains of all servers
extern const Area tournamentArea {
    .name = "tournament",
    .commands = {
        { { ServerPort::tournament, TournamentRequest::SaveFleets }, saveFleets },
        { { ServerPort::tournament, TournamentRequest::GetReport }, sendReport },
        { { ServerPort::tournament, TournamentRequest::Bet }, bet },
        { { ServerPort::tournament, TournamentRequest::GetPopularity }, sendPopularity },
        { { ServerPort::tournament, TournamentRequest::GetCaptain }, sendCaptain },
        { { ServerPort::tournament, TournamentRequest::ClaimReward }, claimReward },
        { { ServerPort::tournament, TournamentRequest::MarkReports }, markReports },
    },
    .player = { .kept = kept<TournamentState> },
    .realm = { .kept = kept<CupState>, .begin = beginTournaments, .advance = advanceTournament, .nextDue = nextInTournament },
    .block = { { "tournament", writeRecord } },
    .tell = tell,
};

} // namespace practice
