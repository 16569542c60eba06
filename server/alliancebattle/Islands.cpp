/*
 * Keeps the record of who holds which island, of the battle reports and of the ships that
 * alliances pool, and puts them into replies and pushes. Holders and reports lie in the realm's
 * `AllianceBattlesState`, ships and yard orders in the alliance's own `battle.navy`. The write
 * functions only fill a buffer, and the tell functions send pushes to the realm or to an
 * alliance's members. A change comes before its push, since the push is filled from the state as
 * it then stands. `report` sends no push by itself.
 */
#include "server/alliancebattle/Islands.h"

#include "common/ClientPort.h"
#include "common/FightKind.h"
#include "common/Pushes.h"
#include "server/alliance/AllianceNews.h"
#include "server/alliance/AllianceState.h"
#include "server/alliancebattle/AllianceBattleState.h"
#include "server/alliancebattle/IslandsState.h"
#include "server/alliancebattle/NavyState.h"

#include <algorithm>
#include <numeric>

namespace practice {

using client::IoBuffer;

namespace {

// The alliance that holds the island; null if the island is free or its holder was dissolved
template <class Realm> auto* holder(Realm& realm, int island)
{
    // `holders` may still name an alliance that was dissolved, so the id must be looked up among
    // the existing alliances, too. For a const realm, `auto*` becomes a pointer to const.
    const std::map<int, int>& holders = realm.template part<AllianceBattlesState>().islands.holders;
    auto& all = realm.template part<AlliancesState>().all;
    auto found = holders.find(island);
    auto alliance = found == holders.end() ? all.end() : all.find(found->second);
    return alliance == all.end() ? nullptr : &alliance->second;
}

void writeLosses(IoBuffer& buffer, const std::string& name, const ReportSideState& side)
{
    buffer.writeUtf(name);
    buffer.writeByte(static_cast<int>(side.lost.size()));
    for (auto [sid, count] : side.lost) {
        buffer.writeInt(count);
        buffer.writeShort(sid);
    }
}

template <class Write> void tellMembers(RealmState& realm, const AllianceState& alliance, int type, Write write)
{
    AllianceNews(realm, alliance, 0).tellAll(pushOf(ClientPort::news, type, write));
}

} // namespace

int NavyState::countOf(int sid) const
{
    int count = entryOf(ships, sid);
    // The garrison is a list of fleets, and several of them may have the same sid, so their counts
    // are summed up.
    for (const FleetState& fleet : garrison)
        count += fleet.sid == sid ? fleet.count : 0;
    return count;
}

int NavyState::countAll() const
{
    return std::accumulate(ships.begin(), ships.end(), 0, [](int sum, const auto& entry) { return sum + entry.second; });
}

void NavyState::add(int sid, int count)
{
    // Skipping 0 keeps empty entries out of `ships`, as `take` does by erasing them; `writeShips`
    // would send them, too.
    if (count > 0)
        ships[sid] += count;
}

bool NavyState::take(int sid, int count)
{
    auto found = ships.find(sid);
    // With 5 ships, a request for 6 changes nothing and gives false; a request for 5 gives true
    // and removes the entry.
    if (found == ships.end() || found->second < count)
        return false;
    found->second -= count;
    if (found->second == 0)
        ships.erase(found);
    return true;
}

std::vector<int> fightIslands() { return { 15001, 15002, 15003, 15006 }; }

AllianceState* holderOf(RealmState& realm, int island) { return holder(realm, island); }

int islandOf(const RealmState& realm, int allianceId)
{
    // The map is sorted by island, so an alliance that held two would get the lower sid.
    for (auto [island, id] : realm.part<AllianceBattlesState>().islands.holders)
        if (id == allianceId)
            return island;
    return 0;
}

void settle(RealmState& realm, int island, int allianceId)
{
    IslandsState& islands = realm.part<AllianceBattlesState>().islands;
    if (allianceId)
        islands.holders[island] = allianceId;
    else
        islands.holders.erase(island);
    // `writeIsland` looks the holder up again, so `holders` must have been changed by now.
    tellIsland(realm, island);
}

IslandReportState& report(RealmState& realm, IslandReportState report, int now)
{
    constexpr std::size_t mostKept = 100;
    IslandsState& islands = realm.part<AllianceBattlesState>().islands;
    // Ids go up from 1 and aren't used again when old reports drop out. The returned reference
    // points into `reports`, so it holds only until the next report is inserted.
    report.id = ++islands.lastReport;
    report.at = now;
    islands.reports.insert(islands.reports.begin(), std::move(report));
    // `min` keeps `resize` from filling up a short list with empty reports: 40 stay 40, while 101
    // are cut to 100 and lose the oldest.
    islands.reports.resize(std::min(islands.reports.size(), mostKept));
    return islands.reports.front();
}

ReportSideState sideOf(const AllianceState& alliance) { return { alliance.id, alliance.name, {} }; }

std::string nameOf(const RealmState& realm, const ReportSideState& side)
{
    // An existing alliance appears in old reports under its present name; the name kept in the
    // report serves only once the alliance is gone.
    const AllianceState* alliance = realm.part<AlliancesState>().find(side.id);
    return alliance ? alliance->name : side.name;
}

void give(RealmState& realm, AllianceState& alliance, const PlayerState& player, int sid, int count, int now)
{
    constexpr std::size_t mostKept = 100;
    NavyState& navy = alliance.battle.navy;
    navy.add(sid, count);
    // `given` goes on adding up, while `gifts` is cut to the newest 100, so a member's total can't
    // be worked out from `gifts`.
    navy.given[player.id][sid] += count;
    navy.gifts.insert(navy.gifts.begin(), { player.id, now, sid, count });
    navy.gifts.resize(std::min(navy.gifts.size(), mostKept));
    tellShips(realm, alliance);
}

// Players are told of the yards before the ships: their games add finished ships by themselves, and would otherwise count them twice.
void finishOrders(RealmState& realm, AllianceState& alliance, int now)
{
    NavyState& navy = alliance.battle.navy;
    std::size_t before = navy.orders.size();
    for (auto order = navy.orders.begin(); order != navy.orders.end();) {
        // An order that ends exactly at `now` counts as finished.
        if (order->second.endsAt > now) {
            ++order;
            continue;
        }
        navy.add(order->second.sid, order->second.count);
        order = navy.orders.erase(order);
    }
    // If no order was finished, the members get no pushes.
    if (navy.orders.size() == before)
        return;
    tellYards(realm, alliance, now);
    tellShips(realm, alliance);
}

void writeIsland(IoBuffer& buffer, const RealmState& realm, int island)
{
    const AllianceState* alliance = holder(realm, island);
    buffer.writeShort(island);
    buffer.writeUtf(alliance ? alliance->name : std::string());
}

void writeShips(IoBuffer& buffer, const NavyState& navy)
{
    buffer.writeByte(static_cast<int>(navy.ships.size()));
    for (auto [sid, count] : navy.ships) {
        buffer.writeInt(count);
        buffer.writeShort(sid);
    }
}

void writeYards(IoBuffer& buffer, const NavyState& navy, int now)
{
    // No yard number is sent, so the reader relies on the order 1, 2 and on the flag: for an idle
    // yard, nothing follows its false.
    for (int yard : { 1, 2 }) {
        auto order = navy.orders.find(yard);
        buffer.writeBoolean(order != navy.orders.end());
        if (order == navy.orders.end())
            continue;
        buffer.writeShort(order->second.sid);
        buffer.writeShort(order->second.count);
        buffer.writeInt(order->second.seconds);
        // An order can be over before `finishOrders` has removed it: with `endsAt` 1000 and `now`
        // 1030, this sends 0, not -30.
        buffer.writeInt(std::max(order->second.endsAt - now, 0));
    }
}

void writeBattle(IoBuffer& buffer, const RealmState& realm, const IslandReportState& report)
{
    std::string attacker = nameOf(realm, report.attacker);
    std::string defender = nameOf(realm, report.defender);
    writeLosses(buffer, attacker, report.attacker);
    buffer.writeByte(report.cryLost);
    writeLosses(buffer, defender, report.defender);
    // The winner is given by name, so this must be the same text as the one sent with the losses
    // above.
    buffer.writeUtf(report.isWon ? attacker : defender);
    buffer.writeByte(BattleKind::AllianceIsland);
    for (const ReportSideState* side : { &report.attacker, &report.defender }) {
        const AllianceState* alliance = realm.part<AlliancesState>().find(side->id);
        buffer.writeUtf(nameOf(realm, *side));
        // A side whose alliance no longer exists is sent with level 1.
        buffer.writeByte(alliance ? alliance->level : 1);
        buffer.writeByte(0); // number of timed effects whose icons the game shows over the battle
    }
    // The digits kept in the report become bytes, which are written with no length in front.
    std::string events = bytesOf(report.battle);
    buffer.write(events.data(), static_cast<int>(events.size()));
}

void tellIsland(RealmState& realm, int island)
{
    realm.pushToAll(pushOf(ClientPort::news, NewsPush::HolderOfIsland, [&](IoBuffer& push) { writeIsland(push, realm, island); }));
}

void tellIslandsOf(RealmState& realm, const AllianceState& alliance)
{
    // 0 means that the alliance holds no island, and then nothing is sent.
    if (int island = islandOf(realm, alliance.id))
        tellIsland(realm, island);
}

void tellShips(RealmState& realm, const AllianceState& alliance)
{
    tellMembers(realm, alliance, NewsPush::AllianceShips, [&](IoBuffer& push) { writeShips(push, alliance.battle.navy); });
}

void tellYards(RealmState& realm, const AllianceState& alliance, int now)
{
    tellMembers(realm, alliance, NewsPush::AllianceYards, [&](IoBuffer& push) { writeYards(push, alliance.battle.navy, now); });
}

void changeStrength(RealmState& realm, AllianceState& alliance, int change)
{
    constexpr int most = 30;
    int& strength = alliance.battle.navy.strength;
    // The sum stays within -30 and 30: 28 plus 5 gives 30, and -28 minus 5 gives -30. Members are
    // told even if the value stays the same.
    strength = std::clamp(strength + change, -most, most);
    tellMembers(realm, alliance, NewsPush::AllianceStrength, [&](IoBuffer& push) { push.writeByte(strength); });
}

} // namespace practice
