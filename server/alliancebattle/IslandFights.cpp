#include "common/MessageKind.h"
#include "kit/timeKit.h"
#include "server/alliance/AllianceState.h"
#include "server/alliancebattle/AllianceBattleState.h"
#include "server/alliancebattle/Islands.h"
#include "server/alliancebattle/IslandsState.h"
#include "server/alliancebattle/NavyState.h"
#include "server/chat/ChatState.h"
#include "server/sea/Battle.h"

#include <algorithm>

namespace practice {

void addToGarrison(NavyState& navy, int sid, int count, int slot)
{
    int added = std::min(entryOf(navy.ships, sid), count);
    if (added <= 0 || !navy.take(sid, added))
        return;
    auto place = std::ranges::find(navy.garrison, slot, &FleetState::slot);
    if (place != navy.garrison.end())
        place->count += added;
    else
        navy.garrison.push_back({ sid, added, slot });
}

std::vector<const PlayerState*> helpersOf(const RealmState& realm, const AllianceState& alliance)
{
    std::vector<const PlayerState*> helpers;
    for (const MemberState& member : alliance.members)
        if (const PlayerState* player = realm.find(member.id); player && player->past == Past::Stranger)
            helpers.push_back(player);
    return helpers;
}

namespace {

constexpr int calm = 6 * secondsAMinute; // seconds after any attack until the server attacks the island, if players hold it
constexpr int longCalm = 30 * secondsAMinute; // seconds until the server attacks an island again that one of its own alliances holds

// Fills the garrison up to the numbers before the battle, as far as the pool has ships.
void refill(NavyState& navy, const std::vector<FleetState>& before)
{
    if (!navy.refillsGarrison)
        return;
    for (const FleetState& wanted : before) {
        auto place = std::ranges::find(navy.garrison, wanted.slot, &FleetState::slot);
        addToGarrison(navy, wanted.sid, wanted.count - (place == navy.garrison.end() ? 0 : place->count), wanted.slot);
    }
}

BattleSide sideFor(const AllianceState& alliance, const std::vector<FleetState>& fleet)
{
    BattleSide side { alliance.name, alliance.level, { BattleSide::ships(fleet) } };
    side.moreAttack = alliance.battle.navy.strength;
    for (const auto& [sid, skill] : alliance.skills)
        side.addSkill(sid, skill.level);
    return side;
}

struct Attack {
    RealmState& realm;
    AllianceState& attacker;
    int island;
    int now;
    bool isInvented; // the server made the fleet up, so its ships don't come from the pool
};

void takeBack(const Attack& attack, const std::vector<FleetState>& fleet)
{
    if (!attack.isInvented)
        for (const FleetState& ships : fleet)
            attack.attacker.battle.navy.add(ships.sid, ships.count);
}

void land(const Attack& attack, const std::vector<FleetState>& fleet)
{
    attack.attacker.battle.navy.garrison = fleet;
    settle(attack.realm, attack.island, attack.attacker.id);
}

// The defender keeps the island and fights better for a while. An attacker who has lost all ships fights worse.
void driveOff(const Attack& attack, AllianceState& defender, const std::vector<FleetState>& back, IslandReportState& news)
{
    constexpr int tired = 10, proud = 5; // percent of strength that a beaten attacker loses, and that the defender gains
    bool isBeaten = back.empty();
    news.type = isBeaten ? IslandReportState::FailedAttack : IslandReportState::StandOff;
    news.cryLost = isBeaten ? tired : 0;
    takeBack(attack, back);
    changeStrength(attack.realm, attack.attacker, -news.cryLost);
    changeStrength(attack.realm, defender, proud);
}

// A member whom the server plays tells his alliance in the chat that the island is lost.
void tellLoss(const Attack& attack, const AllianceState& defender)
{
    const std::vector<const PlayerState*> helpers = helpersOf(attack.realm, defender);
    if (helpers.empty() || defender.isLedByServer)
        return;
    const std::string& island
        = Catalog::shipped().rules("objects").text(Catalog::shipped().find("islandFactory", attack.island)->text("name"));
    say(attack.realm, *helpers[static_cast<std::size_t>(attack.now) % helpers.size()],
        { .type = MessageKind::ToAlliance, .text = attack.attacker.name + " has taken " + island + " from us!", .alliance = defender.id });
}

void fight(const Attack& attack, AllianceState& defender, const std::vector<FleetState>& fleet, IslandReportState& news)
{
    std::vector<FleetState> garrison = std::exchange(defender.battle.navy.garrison, {});
    Battle battle(sideFor(attack.attacker, fleet), sideFor(defender, garrison), static_cast<unsigned>(attack.now));
    client::IoBuffer events;
    battle.writeEvents(events);
    news.battle = digitsOf(events.unread());
    news.isWon = battle.attackerWins();
    news.attacker.lost = battle.lost(Battle::Attacker);
    news.defender = sideOf(defender);
    news.defender.lost = battle.lost(Battle::Defender);
    if (news.isWon) {
        tellLoss(attack, defender);
        return land(attack, battle.left(Battle::Attacker));
    }
    defender.battle.navy.garrison = battle.left(Battle::Defender);
    driveOff(attack, defender, battle.left(Battle::Attacker), news);
    refill(defender.battle.navy, garrison);
}

} // namespace

const IslandReportState& attackIsland(
    RealmState& realm, AllianceState& attacker, int island, const std::vector<FleetState>& fleet, int now, const std::string& leader)
{
    Attack attack { realm, attacker, island, now, attacker.isLedByServer && leader.empty() };
    std::vector<const PlayerState*> helpers = helpersOf(realm, attacker);
    IslandReportState news { .type = IslandReportState::NewHolder, .island = island, .attacker = sideOf(attacker), .isWon = true };
    news.leader = leader;
    if (leader.empty())
        news.leader = helpers.empty() ? attacker.name : helpers[static_cast<std::size_t>(now / secondsAMinute) % helpers.size()]->name;
    attacker.battle.navy.sailsAt = now + fleetRest;
    AllianceState* defender = holderOf(realm, island);
    if (defender)
        fight(attack, *defender, fleet, news);
    else
        land(attack, fleet);
    const IslandReportState& kept = report(realm, news, now);
    realm.part<AllianceBattlesState>().islands.calmUntil[island] = now + (holderOf(realm, island)->isLedByServer ? longCalm : calm);
    tellShips(realm, attacker);
    if (defender)
        tellShips(realm, *defender);
    return kept;
}

} // namespace practice
