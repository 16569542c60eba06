#include "server/alliancebattle/IslandLife.h"

#include "kit/timeKit.h"
#include "server/LocalTime.h"
#include "server/alliance/AllianceActs.h"
#include "server/alliance/AllianceState.h"
#include "server/alliancebattle/AllianceBattleState.h"
#include "server/alliancebattle/Islands.h"
#include "server/alliancebattle/IslandsState.h"
#include "server/alliancebattle/NavyState.h"

#include <algorithm>

namespace practice {

namespace {

constexpr int tick = 20; // seconds between the moves of the alliances and members whom the server plays
constexpr int payday = 10 * secondsAMinute;
constexpr std::size_t places = 6; // squadrons in a fleet

bool hasPassed(int seconds, int before, int now) { return before / seconds != now / seconds; }

// Lets an invented member give the alliance ships that fit his level.
void giveSome(RealmState& realm, AllianceState& alliance, const PlayerState& player, int now)
{
    constexpr int levelsATier = 6, tiers = 8, classes = 4, fewest = 4, spread = 12;
    int turn = now / tick + player.id;
    int tier = std::clamp(player.level / levelsATier + 1, 1, tiers);
    give(realm, alliance, player, 10000 + 10 * (turn % classes) + tier, fewest + turn * 7 % spread, now);
}

void helpFleet(RealmState& realm, AllianceState& alliance, int before, int now)
{
    constexpr int plenty = 3000;
    const NavyState& navy = alliance.battle.navy;
    std::vector<const PlayerState*> helpers = helpersOf(realm, alliance);
    if (helpers.empty() || navy.countAll() > plenty)
        return;
    if (navy.given.empty())
        for (const PlayerState* helper : helpers)
            giveSome(realm, alliance, *helper, now);
    else if (hasPassed(2 * secondsAMinute, before, now))
        giveSome(realm, alliance, *helpers[static_cast<std::size_t>(now / secondsAMinute) % helpers.size()], now);
}

// Makes a fleet of the strongest squadrons, and leaves at least half of each kind of ships in the pool.
std::vector<FleetState> manFleet(NavyState& navy)
{
    constexpr int most = 100;
    std::vector<std::pair<int, int>> kinds; // for each kind of ships: the strength of a squadron of it, and the sid
    for (auto [sid, count] : navy.ships)
        kinds.emplace_back(Catalog::shipped().find("propFactory", sid)->number("attack") * std::min(count / 2, most), sid);
    std::ranges::sort(kinds, std::greater());
    std::vector<FleetState> fleet;
    for (auto [power, sid] : kinds)
        if (power > 0 && fleet.size() < places) {
            int count = std::min(navy.ships.at(sid) / 2, most);
            navy.take(sid, count);
            fleet.push_back({ sid, count, static_cast<int>(fleet.size()) });
        }
    return fleet;
}

// Makes up a fleet for an alliance that the server leads, since nobody gives it ships.
std::vector<FleetState> inventFleet(const AllianceState& alliance)
{
    constexpr int levelsATier = 4, tiers = 6, ships = 25;
    int tier = std::clamp(alliance.level / levelsATier + 1, 1, tiers);
    std::vector<FleetState> fleet;
    for (int slot = 0; slot < static_cast<int>(places); ++slot)
        fleet.push_back({ 10000 + 10 * (slot % 4) + tier, ships, slot });
    return fleet;
}

// An island that nobody holds, or else one that the server may attack again; 0 if there is none
int islandFor(RealmState& realm, int now)
{
    std::vector<int> islands = fightIslands();
    std::ranges::rotate(islands, islands.begin() + now / secondsAMinute % static_cast<int>(islands.size()));
    auto open = std::ranges::find_if(islands, [&](int island) { return !holderOf(realm, island); });
    if (open == islands.end())
        open = std::ranges::find_if(
            islands, [&](int island) { return realm.part<AllianceBattlesState>().islands.calmUntil[island] <= now; });
    return open == islands.end() ? 0 : *open;
}

// Once an alliance that players lead has enough ships, the server sends its fleet to an island.
void sail(RealmState& realm, AllianceState& alliance, int now)
{
    constexpr int enough = 60;
    NavyState& navy = alliance.battle.navy;
    if (islandOf(realm, alliance.id) || navy.strength < 0 || helpersOf(realm, alliance).empty())
        return;
    if (navy.sailsAt == 0)
        navy.sailsAt = now + fleetRest;
    if (navy.sailsAt > now || navy.countAll() < enough)
        return;
    if (int island = islandFor(realm, now))
        attackIsland(realm, alliance, island, manFleet(navy), now);
}

std::vector<AllianceState*> rivals(RealmState& realm)
{
    std::vector<AllianceState*> rivals;
    for (auto& [id, alliance] : realm.part<AlliancesState>().all)
        if (alliance.isLedByServer && !islandOf(realm, id))
            rivals.push_back(&alliance);
    return rivals;
}

// Alliances that the server leads attack the held islands, with a fleet somewhat weaker or stronger than the garrison.
void challengeHolders(RealmState& realm, int now)
{
    constexpr int weakest = 60, spread = 55; // the attackers' ships in percent of the garrison's
    for (int island : fightIslands()) {
        const AllianceState* holder = holderOf(realm, island);
        std::vector<AllianceState*> ready = rivals(realm);
        if (!holder || ready.empty() || realm.part<AllianceBattlesState>().islands.calmUntil[island] > now)
            continue;
        std::vector<FleetState> fleet = holder->battle.navy.garrison;
        int share = weakest + now / tick * 13 % spread;
        for (FleetState& ships : fleet)
            ships.count = std::max(ships.count * share / 100, 1);
        attackIsland(realm, *ready[static_cast<std::size_t>(now / secondsAMinute) % ready.size()], island, fleet, now);
    }
}

// Scholars on the alliance's island earn experience for one of its skills, or for the alliance if it has no skill.
void payScholars(RealmState& realm, AllianceState& alliance, int now)
{
    int island = islandOf(realm, alliance.id);
    int gain = island ? Catalog::shipped().find("islandFactory", island)->number("upPoint") : 0;
    if (gain == 0)
        return;
    IslandReportState news { .type = IslandReportState::Gain, .island = island, .gain = gain, .attacker = sideOf(alliance) };
    if (alliance.skills.empty()) {
        addExp(realm, alliance, gain, now);
    } else {
        news.skill = std::next(alliance.skills.begin(), now / payday % static_cast<int>(alliance.skills.size()))->first;
        addSkillExp(realm, alliance, news.skill, gain, now);
    }
    report(realm, news, now);
}

void recover(RealmState& realm, AllianceState& alliance)
{
    if (int strength = alliance.battle.navy.strength)
        changeStrength(realm, alliance, strength > 0 ? -1 : 1);
}

} // namespace

void beginOnIslands(RealmState& realm, int now)
{
    // Islands, and which of the server's alliances holds each at first.
    constexpr std::pair<int, std::size_t> first[] { { 15003, 3 }, { 15002, 5 } };
    std::vector<AllianceState*> all = rivals(realm);
    for (auto [island, number] : first)
        if (number < all.size())
            attackIsland(realm, *all[number], island, inventFleet(*all[number]), now);
}

void liveOnIslands(RealmState& realm, int now)
{
    for (auto& [id, alliance] : realm.part<AlliancesState>().all)
        finishOrders(realm, alliance, now);
    int before = std::exchange(realm.part<AllianceBattlesState>().islands.tick, now / tick) * tick;
    if (before == now / tick * tick)
        return;
    for (int island : fightIslands())
        // the alliance that held the island was dissolved
        if (realm.part<AllianceBattlesState>().islands.holders.contains(island) && !holderOf(realm, island))
            settle(realm, island, 0);
    for (auto& [id, alliance] : realm.part<AlliancesState>().all) {
        if (hasPassed(secondsAMinute, before, now))
            recover(realm, alliance);
        if (before != 0 && hasPassed(payday, before, now))
            payScholars(realm, alliance, now);
        if (alliance.isLedByServer)
            continue;
        helpFleet(realm, alliance, before, now);
        sail(realm, alliance, now);
    }
    challengeHolders(realm, now);
}

// After a pause, the server plays only the last tick, not all that it missed.
int nextOnIslands(const RealmState& realm)
{
    int next = std::max((realm.part<AllianceBattlesState>().islands.tick + 1) * tick, now() - tick);
    for (const auto& [id, alliance] : realm.part<AlliancesState>().all)
        for (const auto& [yard, order] : alliance.battle.navy.orders)
            next = std::min(next, order.endsAt);
    return next;
}

void beginWithFleet(PlayerState& player, int now)
{
    if (AllianceState* alliance = player.realm->part<AlliancesState>().of(player.id); alliance && alliance->battle.navy.given.empty())
        helpFleet(*player.realm, *alliance, now, now);
}

void followIsland(PlayerState& player, int now)
{
    constexpr int month = 30 * secondsADay;
    const AllianceState* alliance = player.realm->part<AlliancesState>().of(player.id);
    int held = alliance ? islandOf(*player.realm, alliance->id) : 0;
    for (int island : fightIslands()) {
        int service = Catalog::shipped().find("islandFactory", island)->number("BuffSid");
        if (service == 0 || player.services.contains(service) == (island == held))
            continue;
        if (island == held)
            player.services[service] = now + month;
        else
            player.services.erase(service);
        player.news.services = true;
    }
}

} // namespace practice
