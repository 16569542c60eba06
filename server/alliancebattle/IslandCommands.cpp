/*
 * Answers requests about the ships that an alliance gathers for the islands, and about the reports
 * of what happened there. Gifts from members fill the pool in alliance.battle.navy, and yard
 * orders use up ships from it to make others. Handlers that change something check first, throw a
 * Refusal if a check fails, and only then take ships or payment. The lists are sent in pages,
 * while the reports come from one store that all alliances share.
 */
#include "server/alliancebattle/IslandCommands.h"

#include "common/AllianceLimits.h"
#include "common/AllianceTerms.h"
#include "common/GemsAMinute.h"
#include "common/ShipType.h"
#include "server/alliance/AllianceActs.h"
#include "server/alliance/AllianceCommands.h"
#include "server/alliancebattle/AllianceBattleState.h"
#include "server/alliancebattle/Islands.h"
#include "server/alliancebattle/IslandsState.h"
#include "server/alliancebattle/NavyState.h"

#include <algorithm>
#include <cmath>

namespace practice {

using client::IoBuffer;

namespace {

constexpr int pageSize = 10;
using enum IslandYard::Yard;

// The page of a list that the request asks for. Pages count from 1.
struct Pages {
    // Reads the page number from the request, so it must be built when that byte is next. For 23
    // entries count is (23 + 9) / 10 = 3, and page 3 covers the indexes from 20 up to, but not
    // including, 23. An empty list still has one page, with first and last both 0, and a page
    // number out of range is moved to the nearest page.
    Pages(IoBuffer& request, std::size_t all)
        : count(std::max((static_cast<int>(all) + pageSize - 1) / pageSize, 1))
        , page(std::clamp(request.readUnsignedByte(), 1, count))
        , first(static_cast<std::size_t>((page - 1) * pageSize))
        , last(std::min(first + pageSize, all))
    {
    }

    // Keep this order: members are initialized as they are declared, and page needs count, first
    // needs page, and last needs first.
    int count;
    int page;
    std::size_t first;
    std::size_t last;
};

void giveShips(CommandRequest& request)
{
    MemberRequest at(request);
    int sid = request.body.readShort();
    int count = request.body.readUnsignedShort();
    const Template* ship = Catalog::shipped().find("propFactory", sid);
    if (count < 1 || !ship || !ShipType::canBeGiven(ship->number("type")))
        throw Refusal("no_ship_donate");
    // Checked before takeShips, so that a gift for which the pool has no room costs the player
    // nothing.
    if (at.alliance.battle.navy.countOf(sid) + count > AllianceLimits::mostShips)
        throw Refusal("ship num max");
    if (!at.player.takeShips({ { sid, count } }))
        throw Refusal("no_ship_donate");
    give(at.realm, at.alliance, at.player, sid, count, at.now);
}

// Lists the members who have given ships, each with the kind of which he has given most.
void tellRanking(CommandRequest& request)
{
    MemberRequest at(request);
    struct Rank {
        int player;
        std::pair<int, int> ships;
    };
    std::vector<Rank> ranks;
    // Skips givers who have left the alliance. The test for empty ships is needed because the
    // result of max_element is dereferenced at once.
    for (const auto& [player, ships] : at.alliance.battle.navy.given)
        if (at.alliance.find(player) && !ships.empty())
            ranks.push_back({ player, *std::ranges::max_element(ships, {}, &std::pair<const int, int>::second) });
    // Ranks by the largest number of a single kind, not by the total: 40 ships of one kind come
    // before 30 each of two kinds. Equal numbers keep the order they had in navy.given.
    std::ranges::stable_sort(ranks, std::greater(), [](const Rank& rank) { return rank.ships.second; });
    Pages pages(request.body, ranks.size());
    for (int number : { pages.page, pages.count, static_cast<int>(pages.last - pages.first) })
        request.reply.writeByte(number);
    for (std::size_t i = pages.first; i < pages.last; ++i) {
        request.reply.writeUtf(nameOf(at.realm, ranks[i].player));
        request.reply.writeShort(ranks[i].ships.first);
        request.reply.writeInt(ranks[i].ships.second);
    }
}

void tellGifts(CommandRequest& request)
{
    MemberRequest at(request);
    const std::vector<ShipGiftState>& gifts = at.alliance.battle.navy.gifts;
    Pages pages(request.body, gifts.size());
    for (int number : { pages.page, pages.count, static_cast<int>(pages.last - pages.first) })
        request.reply.writeByte(number);
    for (std::size_t i = pages.first; i < pages.last; ++i) {
        request.reply.writeUtf(nameOf(at.realm, gifts[i].playerId));
        request.reply.writeInt(gifts[i].at);
        request.reply.writeShort(gifts[i].sid);
        request.reply.writeInt(gifts[i].count);
    }
}

void tellGiven(CommandRequest& request)
{
    MemberRequest at(request);
    const PlayerState* player = at.realm.find(request.body.readUtf());
    // An unknown name gets an empty list instead of a refusal.
    std::map<int, int> ships = player ? at.alliance.battle.navy.given[player->id] : std::map<int, int> {};
    request.reply.writeByte(static_cast<int>(ships.size()));
    for (auto [sid, count] : ships) {
        request.reply.writeShort(sid);
        request.reply.writeInt(count);
    }
}

// The pointers lead into the realm's own list of reports, so nothing may add or remove reports
// until the reply is written.
void tellReports(CommandRequest& request, const std::vector<const IslandReportState*>& reports)
{
    RealmState& realm = request.realm();
    Pages pages(request.body, reports.size());
    // Here the number of pages goes before the page, the other way round than in tellRanking and
    // tellGifts.
    for (int number : { pages.count, pages.page, static_cast<int>(pages.last - pages.first) })
        request.reply.writeByte(number);
    for (std::size_t i = pages.first; i < pages.last; ++i) {
        const IslandReportState& report = *reports[i];
        request.reply.writeInt(report.id);
        request.reply.writeByte(report.type);
        request.reply.writeInt(report.at);
        request.reply.writeShort(report.island);
        request.reply.writeByte(report.gain);
        request.reply.writeShort(report.skill);
        request.reply.writeUtf(nameOf(realm, report.attacker));
        request.reply.writeUtf(nameOf(realm, report.defender));
        request.reply.writeBoolean(report.isWon);
        request.reply.writeUtf(report.leader);
        request.reply.writeByte(report.cryLost);
    }
}

template <class Wanted> std::vector<const IslandReportState*> reportsOf(const RealmState& realm, Wanted isWanted)
{
    std::vector<const IslandReportState*> reports;
    for (const IslandReportState& report : realm.part<AllianceBattlesState>().islands.reports)
        if (isWanted(report))
            reports.push_back(&report);
    return reports;
}

void tellOwnReports(CommandRequest& request)
{
    MemberRequest at(request);
    tellReports(request, reportsOf(at.realm, [id = at.alliance.id](const IslandReportState& report) {
        return report.attacker.id == id || report.defender.id == id;
    }));
}

void tellNewHolders(CommandRequest& request)
{
    // Takes the reports of all alliances, so it needs no MemberRequest.
    tellReports(
        request, reportsOf(request.realm(), [](const IslandReportState& report) { return report.type == IslandReportState::NewHolder; }));
}

void replay(CommandRequest& request)
{
    MemberRequest at(request);
    const std::vector<IslandReportState>& reports = at.realm.part<AllianceBattlesState>().islands.reports;
    auto report = std::ranges::find(reports, request.body.readInt(), &IslandReportState::id);
    // Only a fight fills in battle. Landing on an island that nobody held, or a payment to
    // scholars, leaves a report with nothing to replay.
    if (report == reports.end() || report->battle.empty())
        throw Refusal("allianceFight no Report");
    writeBattle(request.reply, at.realm, *report);
}

bool canMake(int yard, int sid)
{
    constexpr int buildings[] { BuildingState::RefitYard, BuildingState::AdvancementYard };
    // Must come before the lookup below, where yard - Refit is the index into the two buildings.
    if (yard != Refit && yard != Advance)
        return false;
    // Pairs: the level that the yard needs, and the sid of the ship that it makes then.
    std::vector<int> products = Catalog::shipped().find("buildingFactory", buildings[yard - Refit])->list("buildPropSids");
    // Starts at 1 and goes in steps of 2 to read the sids and pass over the levels.
    for (std::size_t i = 1; i < products.size(); i += 2)
        if (products[i] == sid)
            return true;
    return false;
}

// The ships that the yard uses up to make `count` ships of this kind: numbers by sid
std::map<int, int> shipsFor(const Template& ship, int count)
{
    std::vector<int> pairs = ship.list("upgradeShipConsume"); // pairs of a sid and a number
    std::map<int, int> needed;
    // The pairs 10001, 3, 10011, 2 with a count of 4 give 12 ships of 10001 and 8 of 10011. A sid
    // listed twice is added up, and a last number without a partner is ignored.
    for (std::size_t i = 0; i + 1 < pairs.size(); i += 2)
        needed[pairs[i]] += pairs[i + 1] * count;
    return needed;
}

void startYard(CommandRequest& request)
{
    MemberRequest at(request, Deputy);
    NavyState& navy = at.alliance.battle.navy;
    int yard = request.body.readUnsignedByte();
    int sid = request.body.readShort();
    int count = request.body.readUnsignedShort();
    // Comes before the checks, so that an order whose time is up no longer occupies the yard.
    finishOrders(at.realm, at.alliance, at.now);
    if (count < 1 || count > Catalog::shipped().rules("roleFactory").number("productMaxLimit_1") || !canMake(yard, sid))
        throw Refusal("not_now");
    if (navy.orders.contains(yard))
        throw Refusal("only one postion");
    if (navy.countOf(sid) + count > AllianceLimits::mostShips)
        throw Refusal("ship num max");
    const Template& ship = *Catalog::shipped().find("propFactory", sid);
    std::map<int, int> needed = shipsFor(ship, count);
    bool isThere = std::ranges::all_of(
        needed, [&](const auto& entry) { return navy.ships.contains(entry.first) && navy.ships.at(entry.first) >= entry.second; });
    // payRefit stands last because it takes the payment: if ships are missing, it isn't called at
    // all.
    if (!isThere || !at.player.payRefit(ship, count))
        throw Refusal("not_enough_resources");
    for (auto [kind, number] : needed)
        navy.take(kind, number);
    // Each alliance level adds 0.05 to the pace, so level 11 works at 1.5. A ship that needs 100
    // seconds then takes 66.7, rounded up to 67, and three of them take 201, since the rounding is
    // done for each ship.
    float pace = 0.95f + 0.05f * static_cast<float>(at.alliance.level);
    int seconds = count * static_cast<int>(std::ceil(static_cast<float>(ship.number("upgradeTimeConsume")) / pace));
    navy.orders[yard] = { sid, count, seconds, at.now + seconds };
    tellYards(at.realm, at.alliance, at.now);
    tellShips(at.realm, at.alliance);
}

void hurryYard(CommandRequest& request)
{
    MemberRequest at(request, Deputy);
    auto order = at.alliance.battle.navy.orders.find(request.body.readUnsignedByte() + Refit); // this request counts the yards from 0
    if (order == at.alliance.battle.navy.orders.end())
        throw Refusal("production_finish");
    // Counts at least one second, so an order that is due but not yet finished still has a price.
    // Paying comes first, so a refused payment leaves endsAt as it was.
    at.player.payGems(begunMinutes(std::max(order->second.endsAt - at.now, 1)) * gemsAMinute);
    order->second.endsAt = at.now;
    // With endsAt set to now, the order ends the same way as one that has run its full time. Don't
    // use the iterator after this call, which may remove the order.
    finishOrders(at.realm, at.alliance, at.now);
}

} // namespace

Commands islandCommands()
{
    return {
        { { ServerPort::allianceBattle, AllianceBattleRequest::GiveShips }, giveShips },
        { { ServerPort::allianceBattle, AllianceBattleRequest::GetOwnReports }, tellOwnReports },
        { { ServerPort::allianceBattle, AllianceBattleRequest::GetNewHolders }, tellNewHolders },
        { { ServerPort::allianceBattle, AllianceBattleRequest::GetDonors }, tellRanking },
        { { ServerPort::allianceBattle, AllianceBattleRequest::GetGiven }, tellGiven },
        { { ServerPort::allianceBattle, AllianceBattleRequest::GetGifts }, tellGifts },
        { { ServerPort::allianceBattle, AllianceBattleRequest::StartYard }, startYard },
        { { ServerPort::allianceBattle, AllianceBattleRequest::HurryYard }, hurryYard },
        { { ServerPort::allianceBattle, AllianceBattleRequest::Replay }, replay },
    };
}

} // namespace practice
