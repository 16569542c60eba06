/*
 * Moves sea bosses between open water and absence, books the damage that players do to them, and
 * answers the game's questions about both. The realm's SeaBossesState is shared by all of it:
 * begin fills it, advance brings each boss to sea or takes it away when its changesAt is due, and
 * nextDue gives the time of the next change. For an attack, checkAttack may refuse, sideOf builds
 * the defender from the ships that are left, and takeBlow books the result, pays the bounty and
 * ends the visit of a beaten boss. Pushes to players read the state while they are written, so the
 * state has to change first.
 */
#include "common/ClientPort.h"
#include "common/PromotionKind.h"
#include "common/Pushes.h"
#include "server/Chance.h"
#include "server/LocalTime.h"
#include "server/RealmState.h"
#include "server/alliance/AllianceActs.h"
#include "server/alliance/AllianceState.h"
#include "server/boss/SeaBosses.h"
#include "server/mail/MailboxState.h"
#include "server/player/Growth.h"
#include "server/player/PlayerJson.h"
#include "server/sea/Battle.h"
#include "server/sea/Sea.h"
#include "server/tasks/Deeds.h"

#include <algorithm>
#include <limits>
#include <numeric>

namespace practice {

// Hands the values of a boss to an archive, each under a name. A member that is added to
// SeaBossState but not here never reaches the archive.
template <class Archive> void fields(SeaBossState& boss, Archive field)
{
    field("sid", boss.sid);
    field("cell", boss.cell);
    field("comings", boss.comings);
    field("protectedUntil", boss.protectedUntil);
    field("changesAt", boss.changesAt);
    field("ships", boss.ships);
    field("sunk", boss.sunk);
}

template <class Archive> void fields(SeaBossesState& bosses, Archive field)
{
    field("all", bosses.all);
    field("restsUntil", bosses.restsUntil);
}

namespace {

using client::IoBuffer;

// World bosses have the sids firstBoss + 1 to firstBoss + 5. Up to two are at sea at a time, and each is followed by the next.
constexpr int firstBoss = 800, ranks = 5;
constexpr int nian = 1001;
constexpr int bossesWithState = 8; // type of islands for which the game reads whether the boss is protected
constexpr int secondsAtSea = 7200, secondsAway = 1200;
constexpr int secondsOfRest = 600;
constexpr std::size_t troopSize = 5; // numbers for each squadron in troopArray: place, ship, attack, life and count

// The result of find is dereferenced at once, so the sid must exist in the static data.
const Template& dataOf(int sid) { return *Catalog::shipped().find("islandFactory", sid); }

// Reads the full strength of a boss: the last number of each group of five in troopArray. Ten
// numbers give two counts, those at indexes 4 and 9. An incomplete group at the end is ignored.
std::vector<int> allShips(int sid)
{
    std::vector<int> troops = dataOf(sid).list("troopArray");
    std::vector<int> ships;
    for (std::size_t i = troopSize; i <= troops.size(); i += troopSize)
        ships.push_back(troops[i - 1]);
    return ships;
}

int sum(const std::vector<int>& numbers) { return std::accumulate(numbers.begin(), numbers.end(), 0); }

// What is left of the boss, in percent; 0 if the boss is beaten.
int lifeOf(const SeaBossState& boss)
{
    int left = sum(boss.ships);
    // Whole percents round down, so the inner max keeps a boss with a single ship left at 1: 3
    // ships of 1000 would otherwise give 0, which takeBlow reads as beaten. The max around the sum
    // prevents a division by zero.
    return left ? std::max(left * 100 / std::max(sum(allShips(boss.sid)), 1), 1) : 0;
}

// Tells all players what lies on a cell now, after a boss has come or left.
void tellIsland(RealmState& realm, int cell)
{
    realm.pushToAll(pushOf(ClientPort::news, NewsPush::IslandAtSea, [&](IoBuffer& push) { writeWildIsland(push, realm, cell); }));
}

// Picks a cell of open water near one of the homes; -1 if it finds none.
int placeNear(const RealmState& realm, const std::vector<const PlayerState*>& homes)
{
    constexpr int nearest = 2, farthest = 7, tries = 100;
    std::vector<const PlayerState*> all = realm.everybody();
    for (int i = 0; i < tries; ++i) {
        int home = pick(homes)->cell;
        // The offset lies in a square of 7 cells to each side of the home, and the test below
        // drops the inner cells: 1 column and 1 row away is too near, 2 columns and 0 rows is
        // allowed. A try also fails on an island, on a player's home or on another boss.
        int columns = between(-farthest, farthest), rows = between(-farthest, farthest);
        int cell = home + rows * Sea::columns + columns;
        if (std::max(std::abs(columns), std::abs(rows)) >= nearest && Sea::isOnMap(cell) && Sea::islandOn(cell) == Sea::openWaterSid
            && std::ranges::count(all, cell, &PlayerState::cell) == 0
            && std::ranges::count(realm.part<SeaBossesState>().all, cell, &SeaBossState::cell) == 0)
            return cell;
    }
    return -1;
}

// Takes the boss off the map and sets the time of its return. The sid, the ships and the sunk
// ships stay as they are until come replaces them.
void leave(RealmState& realm, SeaBossState& boss, int now)
{
    // The cell is cleared before the push, because writeWildIsland looks the boss up by its cell.
    // With the old value still in place, players would be told that the boss is there.
    int cell = std::exchange(boss.cell, -1);
    boss.changesAt = now + secondsAway;
    tellIsland(realm, cell);
    if (boss.sid == nian)
        tellPromotions(realm, now);
}

// Brings the boss to sea near the home of a player who isn't invented. A game server without invented players has no sea bosses.
void come(RealmState& realm, SeaBossState& boss, int now)
{
    constexpr int secondsOfProtection = 60;
    std::vector<const PlayerState*> homes = realm.everybody();
    // erase_if does two jobs: it leaves only the homes of players who aren't invented, and its
    // count tells whether the realm has invented players at all.
    if (std::erase_if(homes, [](const PlayerState* one) { return one->past == Past::Stranger; }) == 0 || homes.empty())
        return;
    // If no cell is found, nothing about the boss has changed yet. Its changesAt stays due, so the
    // next advance tries again.
    int cell = placeNear(realm, homes);
    if (cell < 0)
        return;
    // Steps to the next of the five sids and wraps around: 800 becomes 801, 802 becomes 803, and
    // 805 becomes 801 again. The Nian keeps its sid. This must come before allShips, which reads
    // the strength of the new sid.
    if (boss.sid != nian)
        boss.sid = firstBoss + 1 + (boss.sid - firstBoss) % ranks;
    boss.cell = cell;
    // Only the first coming goes without protection. Its protectedUntil equals now, which advance
    // sets to 0 in the same pass.
    boss.protectedUntil = now + (boss.comings++ ? secondsOfProtection : 0);
    boss.changesAt = now + secondsAtSea;
    boss.ships = allShips(boss.sid);
    boss.sunk.clear();
    tellIsland(realm, cell);
    if (boss.sid == nian)
        tellPromotions(realm, now);
}

void begin(RealmState& realm, int now)
{
    // The first two values stand one place before the bosses that come first, since come steps on
    // before it places them: 801 and 803. With changesAt at now, all three are due at the first
    // advance.
    constexpr int first[] { firstBoss, firstBoss + 2, nian };
    for (int sid : first)
        realm.part<SeaBossesState>().all.push_back({ .sid = sid, .changesAt = now });
}

// Makes at most one change of place for each boss in a pass. The new time counts from now and not
// from when the change was due, so a late pass doesn't run through missed visits.
void advance(RealmState& realm, int now)
{
    for (SeaBossState& boss : realm.part<SeaBossesState>().all) {
        if (boss.changesAt <= now)
            boss.isAtSea() ? leave(realm, boss, now) : come(realm, boss, now);
        // The exchange sets protectedUntil to 0 as it tests it, so the end of a protection is told
        // once and no longer counts in nextDue.
        if (boss.protectedUntil <= now && std::exchange(boss.protectedUntil, 0) > 0 && boss.isAtSea())
            tellIsland(realm, boss.cell); // open maps still show the boss as protected
    }
    std::erase_if(realm.part<SeaBossesState>().restsUntil, [now](const auto& entry) { return entry.second <= now; });
}

// Returns the earliest time at which advance has something to do for a boss, or the largest int if
// there are no bosses. The players' rests don't count here: restOf compares with the clock itself,
// so an entry that has run out does nothing until it is erased.
int nextDue(const RealmState& realm)
{
    int next = std::numeric_limits<int>::max();
    for (const SeaBossState& boss : realm.part<SeaBossesState>().all)
        next = std::min(next, boss.protectedUntil > 0 ? std::min(boss.protectedUntil, boss.changesAt) : boss.changesAt);
    return next;
}

// Writes a boss as the game's WorldBossHandler reads it.
void writeItem(IoBuffer& buffer, const SeaBossState& boss)
{
    enum Kind { Away = 0, OnMap = 2 };
    // Until its first coming a boss still has the starting value 800, so the first real sid is
    // written in its place.
    buffer.writeShort(boss.sid == firstBoss ? firstBoss + 1 : boss.sid);
    buffer.writeByte(boss.isAtSea() ? OnMap : Away);
    buffer.writeShort(boss.isAtSea() ? boss.cell % Sea::columns : 0);
    buffer.writeShort(boss.isAtSea() ? boss.cell / Sea::columns : 0);
}

void listBosses(CommandRequest& request)
{
    // This has to be a copy, because the Nian is erased from it. With a reference, the Nian would
    // vanish from the realm.
    std::vector<SeaBossState> bosses = request.realm().part<SeaBossesState>().all;
    std::erase_if(bosses, [](const SeaBossState& boss) { return boss.sid == nian; });
    request.reply.writeByte(static_cast<int>(bosses.size()));
    for (const SeaBossState& boss : bosses)
        writeItem(request.reply, boss);
}

void tellNian(CommandRequest& request)
{
    const std::vector<SeaBossState>& bosses = request.realm().part<SeaBossesState>().all;
    auto found = std::ranges::find(bosses, nian, &SeaBossState::sid);
    // The flag tells whether an item follows. A Nian that is away is still found, and is written
    // as Away at 0, 0.
    request.reply.writeBoolean(found != bosses.end());
    if (found != bosses.end())
        writeItem(request.reply, *found);
}

struct Line {
    std::string name;
    int sunk = 0;
};

// Returns the ten alliances or players who have sunk most ships, the best first.
std::vector<Line> ranking(const std::map<std::string, int>& sunk)
{
    constexpr std::size_t most = 10;
    std::vector<Line> lines;
    for (const auto& [name, ships] : sunk)
        lines.push_back({ name, ships });
    // The lines come from a map in the order of their names, and the stable sort keeps that order
    // among equal scores.
    std::ranges::stable_sort(lines, std::greater(), &Line::sunk);
    lines.resize(std::min(lines.size(), most));
    return lines;
}

// Adds up the sunk ships by name. An alliance gets the ships of those who belong to it when the
// scores are built, so a player's ships follow him to a new alliance. Without an alliance he
// counts only among the players.
struct Scores {
    Scores(RealmState& realm, const SeaBossState& boss)
    {
        for (auto [id, ships] : boss.sunk) {
            if (std::string alliance = realm.part<AlliancesState>().nameOf(id); !alliance.empty())
                alliances[alliance] += ships;
            if (const PlayerState* player = realm.find(id))
                players[player->name] += ships;
        }
    }

    std::map<std::string, int> alliances;
    std::map<std::string, int> players;
};

void writeScore(IoBuffer& buffer, const SeaBossState& boss, int sunk)
{
    buffer.writeInt(sunk);
    // The share of the boss's full strength, in percent: 50 ships sunk of 200 give 25.
    buffer.writeFloat(100.f * static_cast<float>(sunk) / static_cast<float>(std::max(sum(allShips(boss.sid)), 1)));
}

void writeRanking(IoBuffer& buffer, const SeaBossState& boss, const std::vector<Line>& lines)
{
    buffer.writeByte(static_cast<int>(lines.size()));
    int rank = 0;
    for (const Line& line : lines) {
        buffer.writeByte(++rank);
        buffer.writeUtf(line.name);
        writeScore(buffer, boss, line.sunk);
    }
}

// The resource that sunk ships bring changes every ten minutes.
constexpr int secondsOfBounty = 600;
// The division comes first, then the remainder: time 1200 gives 1 + 2 % 5 = 3, and time 3000 gives
// 1 + 5 % 5 = 1.
int bountyAt(int time) { return 1 + time / secondsOfBounty % 5; } // a type of resources, from 1 to 5

int restOf(const PlayerState& player) { return std::max(entryOf(player.realm->part<SeaBossesState>().restsUntil, player.id) - now(), 0); }

// Answers with a boss's state, for both the world bosses and the Nian. The order of the writes is
// the format: the Nian adds the player's own score and a ranking of players, while the others add
// the bounty's type and the seconds until it changes.
void tellBoss(CommandRequest& request)
{
    RealmState& realm = request.realm();
    const PlayerState& player = request.player();
    const SeaBossState* boss = bossOn(realm, request.body.readInt());
    if (!boss)
        throw Refusal("island_gone");
    Scores scores(realm, *boss);
    IoBuffer& reply = request.reply;
    reply.writeInt(restOf(player));
    reply.writeByte(lifeOf(*boss));
    writeScore(reply, *boss, scores.alliances[realm.part<AlliancesState>().nameOf(player.id)]);
    if (boss->sid == nian)
        writeScore(reply, *boss, scores.players[player.name]);
    // Reading the player's own score with [] above adds an entry if there was none, under an empty
    // name if he has no alliance. A blow that sinks nothing also leaves a zero. Such entries must
    // go before the rankings are written.
    scores.alliances.erase("");
    std::erase_if(scores.alliances, [](const auto& entry) { return entry.second == 0; });
    std::erase_if(scores.players, [](const auto& entry) { return entry.second == 0; });
    writeRanking(reply, *boss, ranking(scores.alliances));
    if (boss->sid == nian) {
        writeRanking(reply, *boss, ranking(scores.players));
    } else {
        reply.writeByte(bountyAt(now()));
        reply.writeInt(secondsOfBounty - now() % secondsOfBounty);
    }
    // No count goes before the ships. There is one number for each troop in the static data.
    for (int ships : boss->ships)
        reply.writeShort(ships);
}

// Sends gems to all members of the alliance that has sunk most of the boss's ships.
void rewardBest(RealmState& realm, const SeaBossState& boss, int now)
{
    constexpr int gemsALevel = 1;
    std::vector<Line> best = ranking(Scores(realm, boss).alliances);
    const AllianceState* alliance = best.empty() ? nullptr : realm.part<AlliancesState>().find(best.front().name);
    if (!alliance)
        return;
    const int level = dataOf(boss.sid).number("level");
    const std::string& name = Catalog::shipped().rules("objects").text(dataOf(boss.sid).text("name"));
    // The reward is one gem for each level of the boss, so level 30 brings 30 gems to each member,
    // whether he has fought or not.
    for (PlayerState* reader : readersOf(realm, *alliance))
        deliver(*reader,
            { .type = MailType::SystemMail2,
                .title = boss.sid == nian ? "The Nian is beaten" : "One terror fewer at sea",
                .sender = "Headquarters",
                .text = name + " (level " + std::to_string(level) + ") is beaten, and no alliance has done more for it than "
                    + alliance->name + ". Here are your gems.",
                .sentAt = now,
                .rewards = { { .type = RewardType::Gems, .amount = gemsALevel * level } } });
}

} // namespace

SeaBossState* bossOn(RealmState& realm, int cell)
{
    auto found = std::ranges::find(realm.part<SeaBossesState>().all, cell, &SeaBossState::cell);
    // Bosses that are away all have the cell -1, so a search for -1 would find one of them. The
    // test for a negative cell turns that into null.
    return found == realm.part<SeaBossesState>().all.end() || cell < 0 ? nullptr : &*found;
}

int wildIslandOn(RealmState& realm, int cell)
{
    const SeaBossState* boss = bossOn(realm, cell);
    return boss ? boss->sid : Sea::islandOn(cell);
}

void writeWildIsland(IoBuffer& buffer, RealmState& realm, int cell)
{
    const SeaBossState* boss = bossOn(realm, cell);
    buffer.writeShort(wildIslandOn(realm, cell));
    buffer.writeBoolean(false); // no player lives on the cell
    buffer.writeBoolean(false); // no player has disguised his island
    buffer.writeInt(cell);
    // The last flag is written only for this type. Written for others, it would shift all that the
    // game reads after it.
    if (boss && dataOf(boss->sid).number("type") == bossesWithState)
        buffer.writeBoolean(boss->protectedUntil > now());
}

void checkAttack(const SeaBossState& boss, const PlayerState& player)
{
    if (boss.protectedUntil > now())
        throw Refusal("World_boss_protected_tip");
    if (restOf(player) > 0)
        throw Refusal("crews_rest");
}

void restFromBosses(const PlayerState& player) { player.realm->part<SeaBossesState>().restsUntil[player.id] = now() + secondsOfRest; }

// Builds the defender from the static data, then replaces the full counts with what earlier
// battles have left.
BattleSide sideOf(const SeaBossState& boss)
{
    const Template& data = dataOf(boss.sid);
    BattleSide side { data.text("name"), data.number("level"), { BattleSide::troops(data.list("troopArray"), troopSize) } };
    for (std::size_t i = 0; i < side.fleets.front().size() && i < boss.ships.size(); ++i)
        side.fleets.front()[i].count = boss.ships[i];
    return side;
}

// Expects a battle against the side from sideOf, since the slots of the stacks left are used as
// indexes into ships. The blow counts as a deed even if it sinks nothing, but then it brings no
// bounty.
std::vector<RewardState> takeBlow(SeaBossState& boss, PlayerState& attacker, const Battle& battle, int now)
{
    constexpr int bountyOfShip = 5;
    int before = sum(boss.ships);
    // All counts start at 0, so a troop that isn't among those left counts as sunk.
    std::ranges::fill(boss.ships, 0);
    for (const FleetState& stack : battle.left(Battle::Defender))
        boss.ships[static_cast<std::size_t>(stack.slot)] = stack.count;
    int sunk = before - sum(boss.ships);
    boss.sunk[attacker.id] += sunk;
    note(attacker, Deed::Boss);
    std::vector<RewardState> bounty;
    // With 120 ships before and 90 after, 30 are sunk and the bounty is 150, before grownSpoils
    // applies the boss's level.
    if (sunk > 0)
        bounty = grownSpoils({ { .type = bountyAt(now), .amount = bountyOfShip * sunk } }, dataOf(boss.sid).number("level"));
    attacker.giveAll(bounty);
    if (lifeOf(boss) == 0) {
        rewardBest(*attacker.realm, boss, now);
        leave(*attacker.realm, boss, now);
    }
    return bounty;
}

// A const object at namespace scope is visible only in its own source file unless it is declared
// extern.
extern const Area seaBossesArea {
    .name = "seaBosses",
    .commands = {
        { { ServerPort::seaBoss, SeaBossRequest::GetBoss }, tellBoss },
        { { ServerPort::seaBoss, SeaBossRequest::GetBosses }, listBosses },
        { { ServerPort::activity, ActivityRequest::GetNian }, tellBoss },
        { { ServerPort::activity, ActivityRequest::FindNian }, tellNian },
    },
    .realm = { .kept = kept<SeaBossesState>, .begin = begin, .advance = advance, .nextDue = nextDue },
    .promotions = { { PromotionKind::FightTheNian,
        [](const PlayerState& player, IoBuffer& buffer, int now) {
            // Writes the seconds until the Nian leaves, and nothing at all while it is away.
            for (const SeaBossState& boss : player.realm->part<SeaBossesState>().all)
                if (boss.sid == nian && boss.isAtSea())
                    buffer.writeInt(boss.changesAt - now);
        } } },
};

} // namespace practice
