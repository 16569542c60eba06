#include "server/Battle.h"
#include "server/alliancebattle/Islands.h"

#include <algorithm>

namespace practice {

// The alliance's members whom the server plays
std::vector<const PlayerState*> helpersOf(const RealmState& realm, const AllianceState& alliance)
{
    std::vector<const PlayerState*> helpers;
    for (const MemberState& member : alliance.members)
        if (const PlayerState* player = realm.find(member.id); player && player->past == Past::Stranger)
            helpers.push_back(player);
    return helpers;
}

namespace {

constexpr int minute = 60;
constexpr int calm = 6 * minute; // after an island was fought over

void takeBack(AllianceState& alliance, const std::vector<FleetState>& fleet)
{
    if (!alliance.isLedByServer)
        for (const FleetState& ships : fleet)
            alliance.battle.navy.add(ships.sid, ships.count);
}

// As many as before, as far as there are any
void refill(NavyState& navy, const std::vector<FleetState>& before)
{
    if (!navy.refillsGarrison)
        return;
    for (const FleetState& wanted : before) {
        auto place = std::ranges::find(navy.garrison, wanted.slot, &FleetState::slot);
        int left = place == navy.garrison.end() ? 0 : place->count;
        auto stock = navy.ships.find(wanted.sid);
        int added = stock == navy.ships.end() ? 0 : std::min(stock->second, wanted.count - left);
        if (added <= 0 || !navy.take(wanted.sid, added))
            continue;
        if (left > 0)
            place->count += added;
        else
            navy.garrison.push_back({ wanted.sid, added, wanted.slot });
    }
}

BattleSide sideFor(const AllianceState& alliance, const std::vector<FleetState>& fleet)
{
    BattleSide side { alliance.name, alliance.level, { BattleSide::ships(fleet) } };
    side.moreAttack = alliance.battle.navy.strength;
    return side;
}

} // namespace

void attackIsland(RealmState& realm, AllianceState& attacker, int island, const std::vector<FleetState>& fleet, int now)
{
    constexpr int tired = 10, proud = 5; // percent
    AllianceState* defender = holderOf(realm, island);
    std::vector<const PlayerState*> helpers = helpersOf(realm, attacker);
    IslandReportState news { .type = IslandReportState::NewHolder, .island = island, .attacker = sideOf(attacker), .isWon = true };
    news.leader = helpers.empty() ? attacker.name : helpers[static_cast<std::size_t>(now / minute) % helpers.size()]->name;
    attacker.battle.navy.sailsAt = now + fleetRest;
    realm.allianceBattles.islands.calmUntil[island] = now + calm;
    if (!defender) {
        attacker.battle.navy.garrison = fleet;
        report(realm, news, now);
        settle(realm, island, attacker.id);
        return tellShips(realm, attacker);
    }
    NavyState& defence = defender->battle.navy;
    Battle battle(sideFor(attacker, fleet), sideFor(*defender, defence.garrison), static_cast<unsigned>(now));
    client::IoBuffer events;
    battle.writeEvents(events);
    news.battle = digitsOf(events.unread());
    news.isWon = battle.attackerWins();
    news.attacker.lost = battle.lost(Battle::Attacker);
    news.defender = sideOf(*defender);
    news.defender.lost = battle.lost(Battle::Defender);
    std::vector<FleetState> back = battle.left(Battle::Attacker);
    std::vector<FleetState> before = std::exchange(defence.garrison, battle.left(Battle::Defender));
    if (news.isWon) {
        attacker.battle.navy.garrison = back;
        settle(realm, island, attacker.id);
    } else {
        bool isBeaten = back.empty();
        news.type = isBeaten ? IslandReportState::FailedAttack : IslandReportState::StandOff;
        news.cryLost = isBeaten ? tired : 0;
        takeBack(attacker, back);
        refill(defence, before);
        changeStrength(realm, attacker, -news.cryLost);
        changeStrength(realm, *defender, proud);
    }
    report(realm, news, now);
    tellShips(realm, attacker);
    tellShips(realm, *defender);
}

} // namespace practice
