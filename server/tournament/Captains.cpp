/*
 * Stages the tournament's matches between this game server's players and invented captains from
 * other servers. An invented captain isn't stored as a player: his level and fleet are worked out
 * from his id whenever they are needed, so changing that arithmetic changes captains who are
 * already in a cup. A match is two battles in which each captain attacks once, and its seed sets
 * how strong an invented captain is that time. Matches with a player keep both battles as written,
 * while the others are fought again from the seed when somebody wants to see them.
 */
#include "server/tournament/Captains.h"

#include "server/Realm.h"
#include "server/RealmState.h"
#include "server/Strangers.h"
#include "server/sea/InventedCaptains.h"
#include "server/sea/Neighbours.h"

#include <algorithm>
#include <numeric>
#include <set>

namespace practice {

namespace {

using client::IoBuffer;

constexpr int firstPlayer = 1000; // players have higher ids than captains of other servers
constexpr int lowestLevel = 10, levels = 70; // levels of the captains from other servers
constexpr int firstHead = 50001, heads = 8;

// Both lists have 12 entries, and captainOf picks from them with id and id * 5 + 1, so a server
// always goes with the same country: id 304 gives entry 4, Eagle Sound, and entry 1521 % 12 = 9,
// PT. Lists of different lengths would break this.
constexpr const char* servers[] { "Amber Coast", "Black Reef", "Cape Hope", "Driftwood", "Eagle Sound", "Far Lights", "Grey Haven",
    "High Tide", "Ivory Bay", "Jade Strait", "King's Anchor", "Long Shoal" };
constexpr const char* countries[] { "GB", "CN", "TW", "DE", "KR", "FR", "JP", "AU", "IT", "PT", "RU", "US" };

template <class List> const char* pick(const List& list, int number) { return list[static_cast<std::size_t>(number) % std::size(list)]; }

std::string headOf(int sid)
{
    const Template* head = Catalog::shipped().find("headIconFactory", sid);
    return head ? head->text("icon") : "";
}

// captainNear and finalistOf build ids to suit this: a multiple of 70 plus the levels above 10.
// Captain 304 is 4 * 70 + 24 and so has level 34.
int levelOf(int captain) { return lowestLevel + captain % levels; }

PlayerState invented(int captain)
{
    PlayerState state = PlayerState::ofLevel(levelOf(captain), 1, captain);
    state.standingFleet = state.ships;
    muster(state);
    hireCrew(state, captain);
    return state;
}

// Fills the free places of a fleet with more ships of the same kinds.
std::vector<FleetState> inAllPlaces(std::vector<FleetState> fleets)
{
    constexpr int places = 6;
    std::set<int> free;
    for (int slot = 0; slot < places; ++slot)
        if (!std::ranges::count(fleets, slot, &FleetState::slot))
            free.insert(slot);
    // The list grows while it is read, so the kinds take turns: with fleets in slots 0 and 2, slot
    // 1 copies the first, 3 the second, 4 the first again and 5 the second. Each round adds a
    // fleet, which keeps i in range. An empty list stays empty.
    for (std::size_t i = 0; !fleets.empty() && !free.empty(); ++i) {
        FleetState more = fleets[i];
        more.slot = free.extract(free.begin()).value();
        fleets.push_back(more);
    }
    return fleets;
}

struct Contender {
    BattleSide attack;
    BattleSide defence;
};

// Captains of other servers fight sometimes better and sometimes worse, so that nobody knows who will win.
Contender contenderOf(const RealmState& realm, int captain, int seed)
{
    constexpr int worst = -60, days = 121;
    constexpr int finalistsSkill = 90; // percent of attack and life that invented finalists get on top
    if (!isPlayer(captain)) {
        PlayerState state = invented(captain);
        BattleSide side = BattleSide::of(state, inAllPlaces(state.defence));
        side.name = captainOf(realm, captain).name;
        if (std::ranges::count(realm.part<CupState>().finalists, captain, &CaptainState::id)) {
            side.moreAttack += finalistsSkill;
            side.moreLife += finalistsSkill;
        }
        // Seed and id give a swing from -60 to 60, the same at each replay: seed 10 and captain
        // 304 make 5478 % 121 = 33, so -27, or 63 for a finalist. Unsigned numbers wrap on
        // overflow, so the remainder can't be negative.
        side.moreAttack += worst + static_cast<int>((static_cast<unsigned>(seed) * 31U + static_cast<unsigned>(captain) * 17U) % days);
        return { side, side };
    }
    const PlayerState* player = realm.find(captain);
    if (!player)
        return {};
    const TournamentState& own = tournamentOf(*player);
    return { BattleSide::of(*player, own.attack), BattleSide::of(*player, own.defence) };
}

// isAttack is seen from the first captain, who defends in the second battle. That battle gets the
// next seed, so that the two don't share one.
Battle battleOf(const Contender& first, const Contender& second, bool isAttack, int seed)
{
    if (isAttack)
        return { first.attack, second.defence, static_cast<unsigned>(seed) };
    return { second.attack, first.defence, static_cast<unsigned>(seed) + 1 };
}

int shipsIn(const BattleSide& side)
{
    int all = 0;
    for (const BattleSide::Fleet& fleet : side.fleets)
        for (const ShipStack& stack : fleet)
            all += stack.count;
    return all;
}

// The test avoids a division by zero: who sent no ships has lost nothing.
float share(int lost, int sailed) { return sailed ? static_cast<float>(lost) / static_cast<float>(sailed) : 0; }

void write(const RealmState& realm, const PairingState& pairing, const Battle& battle, bool isAttack, IoBuffer& buffer)
{
    // The attacker comes first, as in the loops over the losses below.
    const CaptainState sides[]
        = { captainOf(realm, isAttack ? pairing.first : pairing.second), captainOf(realm, isAttack ? pairing.second : pairing.first) };
    buffer.writeInt(pairing.id);
    buffer.writeInt(pairing.at);
    for (const CaptainState& captain : sides) {
        for (const std::string* text : { &captain.name, &captain.server, &captain.country })
            buffer.writeUtf(*text);
        buffer.writeShort(captain.level);
    }
    buffer.writeBoolean(battle.attackerWins());
    for (Battle::Side side : { Battle::Attacker, Battle::Defender }) {
        std::vector<FleetState> left = battle.left(side);
        int sunk = battle.sunk(side);
        // The sum starts with the sunk ships, so it ends at the number that sailed: 20 sunk and 60
        // left give 20 / 80 = 0.25.
        buffer.writeFloat(share(
            sunk, std::accumulate(left.begin(), left.end(), sunk, [](int sum, const FleetState& fleet) { return sum + fleet.count; })));
    }
    for (Battle::Side side : { Battle::Attacker, Battle::Defender }) {
        std::map<int, int> lost = battle.lost(side);
        buffer.writeByte(static_cast<int>(lost.size()));
        for (auto [sid, count] : lost) {
            buffer.writeShort(sid);
            buffer.writeShort(count);
        }
    }
    IoBuffer events;
    battle.writeEvents(events);
    buffer.writeBoolean(true);
    buffer.writeData(events.getArray(), events.top());
    battle.writeOfficers(buffer);
}

} // namespace

bool isPlayer(int captain) { return captain >= firstPlayer; }

int headSidOf(const RealmState& realm, int captain)
{
    const PlayerState* player = isPlayer(captain) ? realm.find(captain) : nullptr;
    // A player who isn't found gets a head by his id, like an invented captain.
    return player ? player->headSid : firstHead + captain % heads;
}

CaptainState captainOf(const RealmState& realm, int id)
{
    // The finalists are searched first, so even a player among them is shown as the cup has
    // recorded him.
    auto finalist = std::ranges::find(realm.part<CupState>().finalists, id, &CaptainState::id);
    if (finalist != realm.part<CupState>().finalists.end())
        return *finalist;
    if (id <= 0) // no captain has such an id, but a request can name any number
        return { id };
    if (!isPlayer(id))
        return { id, strangersName(InTournament + id), pick(servers, id), pick(countries, id * 5 + 1), headOf(headSidOf(realm, id)),
            levelOf(id), 0 };
    const PlayerState* player = realm.find(id);
    return player ? captainOf(*player) : CaptainState { id };
}

CaptainState captainOf(const PlayerState& player)
{
    return { player.id, player.name, player.realm->name(), "GB", headOf(player.headSid), player.level, player.fightScore };
}

int captainNear(int level, int number)
{
    constexpr int weaker = 12, span = 15;
    // The level lies from 12 below to 2 above the given one, before the limits of 10 and 79 apply.
    // Since 7 and 15 share no divisor, 15 successive numbers give 15 different offsets. Level 40
    // and number 3 give 40 - 12 + 6 = 34.
    int wanted = std::clamp(level - weaker + number * 7 % span, lowestLevel, lowestLevel + levels - 1);
    // The factor runs from 1 to 13, so ids lie between 70 and 979, below those of players. Level
    // 34 with number 3 becomes 4 * 70 + 24 = 304.
    return levels * (1 + number % (firstPlayer / levels - 1)) + wanted - lowestLevel;
}

// The captain from another server who takes this seat in the finals
int finalistOf(const CupState& cup, int seat)
{
    constexpr int weakest = 70, span = 10;
    constexpr int step = 9; // neighbours in the bracket come from different servers, and look different
    // Levels run from 70 to 79: seat 1 in cup 2 gives 140 + 70 + 5 - 10 = 205, a captain of level
    // 75. Seats 13 apart share the multiple of 70 but differ in level, so 130 successive seats get
    // different captains.
    return levels * (1 + seat % 13) + weakest + (seat * step + cup.number * 3) % span - lowestLevel;
}

// Leaves out the swing and the finalists' bonus that contenderOf adds.
int powerOf(int captain) { return invented(captain).strength(); }

void fight(const RealmState& realm, PairingState& pairing)
{
    // Without an opponent the first captain wins, and no battle is fought or recorded.
    if (!pairing.second) {
        pairing.result = PairingState::FirstWon;
        return;
    }
    const Contender first = contenderOf(realm, pairing.first, pairing.seed), second = contenderOf(realm, pairing.second, pairing.seed);
    pairing.sailed = { shipsIn(first.attack) + shipsIn(first.defence), shipsIn(second.attack) + shipsIn(second.defence) };
    pairing.lost = {};
    for (bool isAttack : { true, false }) {
        Battle battle = battleOf(first, second, isAttack, pairing.seed);
        // In the second battle the first captain defends, so he wins when the attacker doesn't.
        pairing.firstWins[isAttack ? 0 : 1] = battle.attackerWins() == isAttack;
        pairing.lost[0] += battle.sunk(isAttack ? Battle::Attacker : Battle::Defender);
        pairing.lost[1] += battle.sunk(isAttack ? Battle::Defender : Battle::Attacker);
        if (!isPlayer(pairing.first) && !isPlayer(pairing.second))
            continue;
        IoBuffer details;
        write(realm, pairing, battle, isAttack, details);
        pairing.details[isAttack ? 0 : 1] = digitsOf({ details.unread().data(), details.unread().size() });
    }
    bool isSplit = pairing.firstWins[0] != pairing.firstWins[1];
    // After one win each, the smaller share of lost ships decides, over both battles: 30 of 100
    // beats 20 of 50. A tie goes to the first captain.
    bool hasLostLess = share(pairing.lost[0], pairing.sailed[0]) <= share(pairing.lost[1], pairing.sailed[1]);
    pairing.result = (isSplit ? hasLostLess : pairing.firstWins[0]) ? PairingState::FirstWon : PairingState::SecondWon;
}

void writeBattle(const RealmState& realm, const PairingState& pairing, bool isAttack, IoBuffer& buffer)
{
    if (const std::string& digits = pairing.details[isAttack ? 0 : 1]; !digits.empty()) {
        std::string details = bytesOf(digits);
        buffer.write(details.data(), static_cast<int>(details.size()));
        return;
    }
    // The replay matches the result only while the cup still lists the same finalists, since
    // contenderOf makes them stronger.
    const Contender first = contenderOf(realm, pairing.first, pairing.seed), second = contenderOf(realm, pairing.second, pairing.seed);
    write(realm, pairing, battleOf(first, second, isAttack, pairing.seed), isAttack, buffer);
}

const TournamentState& tournamentOf(const PlayerState& player)
{
    // Static, because the caller gets a reference. State from another cup counts as empty here but
    // stays stored.
    static const TournamentState none;
    return player.part<TournamentState>().number == player.realm->part<CupState>().number ? player.part<TournamentState>() : none;
}

TournamentState& tournamentOf(PlayerState& player)
{
    TournamentState& state = player.part<TournamentState>();
    // Unlike the overload for a const player, this one discards what is left from another cup, so
    // that changes go into the current one.
    if (state.number != player.realm->part<CupState>().number)
        state = { .number = player.realm->part<CupState>().number };
    return state;
}

} // namespace practice
