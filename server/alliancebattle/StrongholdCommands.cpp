/*
 * Handles the members' requests about an island's garrison and the fleets sent against islands.
 * Ships move between the alliance's pool and its garrison, both kept in one NavyState: an attack
 * takes ships out of the pool, a withdrawal puts the garrison back, and filling up moves ships the
 * other way. Each handler first builds a MemberRequest, then reads its arguments in the order in
 * which the game sends them, and throws a Refusal before it changes anything that it would have to
 * undo.
 */
#include "common/ShipType.h"
#include "server/alliance/AllianceCommands.h"
#include "server/alliance/AllianceState.h"
#include "server/alliancebattle/IslandCommands.h"
#include "server/alliancebattle/Islands.h"
#include "server/alliancebattle/IslandsState.h"
#include "server/alliancebattle/NavyState.h"
#include "server/sea/Deployment.h"

#include <algorithm>

// What members do with the alliance's ships on an island: take it, fill its garrison, and leave it.

namespace practice {

namespace {

const Template* shipOf(int sid) { return Catalog::shipped().find("propFactory", sid); }

// A sid that the catalog doesn't know counts as a ship that can't sail, so callers may pass a sid
// straight from a request.
bool sails(int sid)
{
    const Template* ship = shipOf(sid);
    return ship && ShipType::canSail(ship->number("type"));
}

// The limit holds for one squadron, not for a whole fleet. Levels count from 1 and the list from
// 0, so level 3 reads entry 2.
int fleetSize(const AllianceState& alliance) { return Catalog::shipped().rules("roleFactory").at("alliancetroops", alliance.level - 1); }

// Without a holder, the reply has the same layout, filled from an empty navy, so the game can read
// it in both cases.
void writeGarrison(client::IoBuffer& reply, const AllianceState* holder)
{
    const NavyState none;
    const NavyState& navy = holder ? holder->battle.navy : none;
    reply.writeByte(navy.strength);
    writeFleets(reply, navy.garrison);
    reply.writeBoolean(navy.refillsGarrison);
}

void tellGarrison(CommandRequest& request)
{
    MemberRequest at(request);
    writeGarrison(request.reply, holderOf(at.realm, request.body.readShort()));
}

// Takes the whole fleet out of the pool or no ship at all, as other members may have sent some out meanwhile.
void takeShips(NavyState& navy, const std::vector<FleetState>& fleet)
{
    // The ships are taken from a copy, so a refusal halfway leaves the pool as it was. Two
    // squadrons of the same ship draw on the same count: with 100 in the pool, 60 and 60 are
    // refused at the second one.
    NavyState left = navy;
    for (const FleetState& ships : fleet)
        if (!sails(ships.sid) || !left.take(ships.sid, ships.count))
            throw Refusal("alliance_ships_gone");
    navy = std::move(left);
}

void attack(CommandRequest& request)
{
    MemberRequest at(request);
    int island = request.body.readShort();
    std::vector<FleetState> fleet = readPlaces(request.body);
    bool fits = std::ranges::all_of(fleet, [&](const FleetState& ships) { return ships.count <= fleetSize(at.alliance); });
    // An empty fleet has to be refused here, since all_of is true for it.
    if (fleet.empty() || !fits || !std::ranges::count(fightIslands(), island))
        throw Refusal("not_now");
    // An alliance that holds an island must leave it before it can attack another.
    if (islandOf(at.realm, at.alliance.id))
        throw Refusal("hold ground");
    if (at.alliance.battle.navy.strength < 0)
        throw Refusal("limit horn");
    // The ships leave the pool only after all other checks, as nothing in this handler puts them
    // back.
    takeShips(at.alliance.battle.navy, fleet);
    const IslandReportState& report = attackIsland(at.realm, at.alliance, island, fleet, at.now, at.player.name);
    // The flag tells the game whether a battle follows in the reply. If the report has none, the
    // reply ends here.
    request.reply.writeBoolean(!report.battle.empty());
    if (!report.battle.empty())
        writeBattle(request.reply, at.realm, report);
}

void withdraw(CommandRequest& request)
{
    MemberRequest at(request);
    int island = request.body.readShort();
    // Another alliance may have taken the island since the game last showed it, so the holder is
    // looked up anew.
    if (holderOf(at.realm, island) != &at.alliance)
        throw Refusal("stronghold_lost");
    NavyState& navy = at.alliance.battle.navy;
    // The garrison is emptied in the same step that hands over its squadrons, so no ship is
    // counted both there and in the pool.
    for (const FleetState& ships : std::exchange(navy.garrison, {}))
        navy.add(ships.sid, ships.count);
    navy.sailsAt = at.now + fleetRest;
    settle(at.realm, island, 0);
    report(at.realm, { .type = IslandReportState::NewHolder, .island = island, .defender = sideOf(at.alliance), .leader = at.player.name },
        at.now);
    tellShips(at.realm, at.alliance);
}

// The sid of the ships that make the strongest squadron of at most `limit` ships; 0 if no ship can sail
int strongest(const NavyState& navy, int limit)
{
    int best = 0, most = 0;
    // A squadron's strength is the ship's attack times the ships that fit in. With a limit of 100,
    // 300 ships of attack 5 make 500, and 40 ships of attack 20 make 800, so the latter win. On a
    // tie, the first one found stays.
    for (auto [sid, count] : navy.ships)
        if (int power = sails(sid) ? shipOf(sid)->number("attack") * std::min(count, limit) : 0; power > most) {
            best = sid;
            most = power;
        }
    return best;
}

void fillGarrison(NavyState& navy, int limit)
{
    constexpr int places = 6;
    // Squadrons that stand already are topped up before new ones are formed: with a limit of 100,
    // one of 70 ships asks for 30 more. The loop runs over a copy, since addToGarrison works on
    // the garrison itself.
    for (const FleetState ships : std::vector(navy.garrison))
        addToGarrison(navy, ships.sid, limit - ships.count, ships.slot);
    // The strongest squadron is chosen anew for each place, because the one before has taken ships
    // out of the pool. Places that are taken are left alone, and a sid of 0 means that nothing is
    // left to send.
    for (int slot = 0; slot < places; ++slot)
        if (int sid = strongest(navy, limit); sid && !std::ranges::count(navy.garrison, slot, &FleetState::slot))
            addToGarrison(navy, sid, limit, slot);
}

void requireIsland(const MemberRequest& at)
{
    if (!islandOf(at.realm, at.alliance.id))
        throw Refusal("stronghold_lost");
}

void fillUp(CommandRequest& request)
{
    MemberRequest at(request);
    requireIsland(at);
    fillGarrison(at.alliance.battle.navy, fleetSize(at.alliance));
    tellShips(at.realm, at.alliance);
    writeGarrison(request.reply, &at.alliance);
}

void setRefill(CommandRequest& request)
{
    // Only this handler asks for a rank: the others that work on the garrison are open to each
    // member.
    MemberRequest at(request, Deputy);
    requireIsland(at);
    at.alliance.battle.navy.refillsGarrison = request.body.readBoolean();
    writeGarrison(request.reply, &at.alliance);
}

} // namespace

Commands strongholdCommands()
{
    return {
        { { ServerPort::allianceBattle, AllianceBattleRequest::Attack }, attack },
        { { ServerPort::allianceBattle, AllianceBattleRequest::Withdraw }, withdraw },
        { { ServerPort::allianceBattle, AllianceBattleRequest::SetRefill }, setRefill },
        { { ServerPort::allianceBattle, AllianceBattleRequest::GetGarrison }, tellGarrison },
        { { ServerPort::allianceBattle, AllianceBattleRequest::FillUp }, fillUp },
    };
}

} // namespace practice
