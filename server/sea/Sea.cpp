/*
 * Tells what lies on each cell of a realm's map, finds places for new homes and describes islands
 * and routes to the game. Natural islands and their garrisons aren't stored: islandOn() and
 * garrisonOf() compute them from the cell's number and give the same answer each time. Players,
 * strangers and voyages come from the shared World, so the results depend on its state at the
 * moment of the call. The searches for a home share nearestHome() and differ in the test they pass
 * to it, except findFarHome(), which draws cells by chance. tellIslands() sends changed cells to
 * the players who are online.
 */
#include "server/sea/Sea.h"

#include "client/ClientHelpers.h"
#include "common/ClientPort.h"
#include "common/FleetRules.h"
#include "common/IslandKind.h"
#include "common/Pushes.h"
#include "common/ServiceSid.h"
#include "server/Chance.h"
#include "server/alliance/AllianceState.h"
#include "server/alliancebattle/Wars.h"
#include "server/boss/SeaBosses.h"
#include "server/login/Accounts.h"
#include "server/net/Session.h"
#include "server/titles/TitlesState.h"

#include <algorithm>
#include <cmath>
#include <cstdint>
#include <cstdlib>

namespace practice {

namespace {

// Row 214, column 337: the searches for a home start here or measure their distance from here.
constexpr int firstHome = 214 * Sea::columns + 337;
// Homes keep away from the map's edges, where the game can't bring them into the middle of the view.
constexpr int firstColumn = 8, lastColumn = 591, firstRow = 8, lastRow = 591;

// Turns neighbouring numbers into numbers far apart.
std::uint32_t scatter(std::uint32_t number)
{
    // Unsigned arithmetic wraps around by definition. Since the factor is odd, two different
    // numbers can't end up with the same result. Other constants would redraw the whole map, under
    // homes and voyages that already exist.
    number = (number ^ (number >> 16)) * 0x45d9f3bu;
    number = (number ^ (number >> 16)) * 0x45d9f3bu;
    return number ^ (number >> 16);
}

int columnOf(int cell) { return cell % Sea::columns; }
int rowOf(int cell) { return cell / Sea::columns; }
// One row up and one column to the right.
int firstIslandOf(int home) { return home + 1 - Sea::columns; } // the island to which the tutorial sends the first fleet

} // namespace

// Players who haven't chosen a name yet are always protected: the tutorial can't go on without the ships that they build in it.
bool Sea::isProtected(const PlayerState& player) { return !player.isCreated || player.services.contains(ServiceSid::neutralFlag); }

// Protection must be gone before the island is told, because the message carries the protected
// flag. No session is left out, so the player's own game hears of it too.
void Sea::endProtection(PlayerState& player) const
{
    player.services.erase(ServiceSid::neutralFlag);
    player.news.services = true;
    tellIslands({ player.cell }, nullptr);
}

// Cuts one scattered number into independent-looking parts for presence, kind and level. With a
// chance of 1234512 the rest 12 is below 34, so there is an island; 12345 % 50 = 45 is no special
// case; 12345 % 19 = 14 picks kind 5; the level is min(617 % 10, 61 % 10) + 1 = 2. The sid is 502.
int Sea::islandOn(int cell)
{
    constexpr std::uint32_t islandsInAHundred = 34;
    // 1 metal, 2 oil, 3 silicon, 4 uranium, 5 money, each as often as its share of islands. Islands of gems come on top.
    constexpr int kinds[] = { 1, 1, 1, 1, 1, 2, 2, 2, 2, 2, 3, 3, 3, 3, 5, 5, 5, 4, 4 };
    constexpr std::uint32_t islandsForAGem = 50;
    std::uint32_t chance = scatter(static_cast<std::uint32_t>(cell) + 1);
    if (chance % 100 >= islandsInAHundred)
        return openWaterSid;
    // Of 50 values, 0 makes an island of gems and 1 a monster; the others take their kind from the
    // table.
    std::uint32_t rarity = chance / 100 % islandsForAGem;
    int kind = rarity == 0 ? IslandKind::gems : kinds[chance / 100 % std::size(kinds)];
    std::uint32_t mostLevels = kind == IslandKind::gems ? 5 : 10;
    // the lower of two random numbers, so that most islands are small
    auto level = static_cast<int>(std::min(chance / 2000 % mostLevels, chance / 20000 % mostLevels)) + 1;
    // The level is at least 1, so a monster's sid is always above monsters, which other code
    // relies on to tell them apart.
    return (rarity == 1 ? monsters : 100 * kind) + level;
}

std::vector<FleetState> Sea::garrisonOf(int cell)
{
    constexpr int kinds[] = { 10000, 10010, 10020 }; // battleships, submarines, cruisers, as sids without the rank of the ship
    constexpr int mostStacks = 6;
    int island = islandOn(cell);
    // An ordinary island has its level in the last two digits. Monsters count one level higher, so
    // even the lowest of them has ships.
    int level = island == openWaterSid ? 0 : island > monsters ? island - monsters + 1 : island % 100;
    std::vector<FleetState> ships;
    // Islands of level 1 have no garrison; the search for a newcomer's home depends on that.
    if (level > 1)
        for (int slot = 0; slot < std::min(1 + level / 2, mostStacks); ++slot)
            ships.push_back({ kinds[slot % 3] + (level + 1) / 2, (island > monsters ? 15 : 3) * level, slot });
    // Island 304 has level 4 and so 1 + 4 / 2 = 3 stacks of 3 * 4 = 12 ships, with the sids 10002,
    // 10012 and 10022. From the fourth stack on the kinds repeat.
    return ships;
}

// Goes through the realm's players and falls back on the strangers, so a player hides a stranger
// on the same cell. Null means that nobody lives there.
const PlayerState* Sea::playerOn(int cell) const
{
    const PlayerState* found = nullptr;
    m_world.eachPlayer(m_realm, [&](const PlayerState& player) {
        if (player.cell == cell)
            found = &player;
    });
    auto stranger = m_world.strangers[m_realm].find(cell);
    return found || stranger == m_world.strangers[m_realm].end() ? found : &stranger->second.state;
}

PlayerState* Sea::changeable(int cell) const
{
    const PlayerState* player = playerOn(cell);
    return player ? &m_world.realms[m_realm]->changeable(*player) : nullptr;
}

bool Sea::isFree(int cell) const
{
    // The test for the map comes first, so the others are asked only about cells that exist.
    return isOnMap(cell) && wildIslandOn(*m_world.realms[m_realm], cell) == openWaterSid && !playerOn(cell);
}

// A home needs the eight cells around it free of other homes. With one in column 10, column 11 of
// the same row is too near and column 12 is far enough.
bool Sea::hasRoom(int cell) const
{
    bool hasNeighbour = false;
    for (int row : { -columns, 0, columns })
        for (int column : { -1, 0, 1 })
            hasNeighbour |= m_world.strangers[m_realm].contains(cell + row + column);
    m_world.eachPlayer(m_realm, [&](const PlayerState& player) {
        hasNeighbour |= std::abs(columnOf(player.cell) - columnOf(cell)) < 2 && std::abs(rowOf(player.cell) - rowOf(cell)) < 2;
    });
    return !hasNeighbour && isFree(cell);
}

// Sid 101 is a metal island of level 1, which garrisonOf() leaves without ships. This test needs
// only arithmetic, so it comes before the walk through the players in hasRoom().
bool Sea::hasRoomForNewcomer(int cell) const
{
    constexpr int withoutGarrison = 101;
    return islandOn(firstIslandOf(cell)) == withoutGarrison && hasRoom(cell);
}

// Searches in growing squares for the first cell that fits.
template <class Fits> int Sea::nearestHome(int from, Fits fits)
{
    for (int distance = 0; distance < columns; ++distance)
        for (int row = rowOf(from) - distance; row <= rowOf(from) + distance; ++row) {
            // The top and bottom rows of a square are walked in full; the rows between have just
            // their two outer cells, since smaller squares covered the inside. Distance 3 gives 2
            // * 7 + 5 * 2 = 24 cells.
            bool isEdge = std::abs(row - rowOf(from)) == distance;
            // Distance 0 must step by 1: a step of 2 * 0 would never leave the loop.
            for (int column = columnOf(from) - distance; column <= columnOf(from) + distance;
                 column += isEdge || !distance ? 1 : 2 * distance)
                if (row >= firstRow && row <= lastRow && column >= firstColumn && column <= lastColumn && fits(row * columns + column))
                    return row * columns + column;
        }
    // Nothing fitted. The starting cell is returned untested, so it may be taken.
    return from;
}

int Sea::findHome() const
{
    // The first island must also be free of an occupying fleet, or the newcomer's first voyage
    // would meet another player there.
    return nearestHome(firstHome, [this](int cell) { return hasRoomForNewcomer(cell) && !holderOf(firstIslandOf(cell)).player; });
}

// A home takes the room from the cells around it. Neighbours and strangers therefore settle only
// where none of these nine cells would suit a newcomer.
bool Sea::isOutOfTheWay(int cell) const
{
    for (int row : { -columns, 0, columns })
        for (int column : { -1, 0, 1 })
            if (hasRoomForNewcomer(cell + row + column))
                return false;
    return hasRoom(cell);
}

int Sea::findNeighbourHome() const
{
    return nearestHome(firstHome, [this](int cell) { return isOutOfTheWay(cell); });
}

// The place is expected between 0 and 1. Strangers who have already settled change the outcome,
// because the search avoids their cells.
int Sea::findStrangersHome(int number, float place) const
{
    constexpr float nearest = 6, farthest = 70;
    constexpr float turn = 2.4f; // an angle that puts strangers with neighbouring numbers on different sides of the first home
    // The root spreads the homes evenly over the area instead of crowding the middle: place 0.25
    // lies at 6 + 64 * 0.5 = 38 cells, place 1 at 70.
    float distance = nearest + (farthest - nearest) * std::sqrt(place);
    float angle = turn * static_cast<float>(number);
    int row = rowOf(firstHome) + static_cast<int>(distance * std::sin(angle));
    int column = columnOf(firstHome) + static_cast<int>(distance * std::cos(angle));
    return nearestHome(row * columns + column, [this](int cell) { return isOutOfTheWay(cell); });
}

int Sea::findFarHome() const
{
    // Draws until a cell fits, so it counts on the realm having room left for a newcomer.
    for (;;)
        if (int cell = between(firstRow, lastRow) * columns + between(firstColumn, lastColumn); hasRoomForNewcomer(cell))
            return cell;
}

void Sea::writeIsland(client::IoBuffer& buffer, int cell, const PlayerState& viewer) const
{
    const PlayerState* player = playerOn(cell);
    if (!player)
        return writeWildIsland(buffer, *m_world.realms[m_realm], cell);
    // The home's record says open water and then true, where the true tells the game that an owner
    // follows.
    buffer.writeShort(openWaterSid);
    buffer.writeBoolean(true);
    buffer.writeBoolean(false); // whether the home is disguised
    buffer.writeInt(cell);
    writeOwner(buffer, *player, viewer);
}

void Sea::writeOwner(client::IoBuffer& buffer, const PlayerState& player, const PlayerState& viewer) const
{
    buffer.writeByte(player.level);
    buffer.writeUtf(player.name);
    buffer.writeByte(isProtected(player));
    buffer.writeInt(player.id);
    AlliancesState& alliances = m_world.realms[m_realm]->part<AlliancesState>();
    const AllianceState* alliance = alliances.of(player.id);
    // The viewer's alliance is looked up only if the player has one. So own being set also means
    // that alliance is set, and the three lines below may use both.
    const AllianceState* own = alliance ? alliances.of(viewer.id) : nullptr;
    buffer.writeBoolean(own && own == alliance);
    buffer.writeBoolean(own && own->enemies.contains(alliance->id));
    buffer.writeBoolean(own && areAtWar(*m_world.realms[m_realm], own->id, alliance->id));
    // Without an alliance three zeros go out, which keeps the record's length the same.
    for (int sid : alliance ? alliance->banner : std::array<int, 3> {})
        buffer.writeShort(sid);
    buffer.writeShort(player.part<TitlesState>().worn);
}

// The result points into the player's list of voyages and must not be kept beyond a change to it.
// Both pointers stay unset if no fleet occupies the cell.
Sea::Holder Sea::holderOf(int cell) const
{
    Holder holder;
    m_world.eachPlayer(m_realm, [&](const PlayerState& player) {
        // A voyage can stand in the list of its target, too. Comparing the source with the
        // player's cell picks the entry of the fleet's owner.
        for (const VoyageState& voyage : player.voyages)
            if (voyage.stays && voyage.target == cell && voyage.source == player.cell)
                holder = { &player, &voyage };
    });
    return holder;
}

void Sea::writeRoute(client::IoBuffer& buffer, const VoyageState& voyage, int home, int now)
{
    enum Color { Own = 1, Enemy, Other };
    int left = voyage.stays ? 0 : std::max(voyage.endsAt - now, 0);
    buffer.writeInt(voyage.id);
    // On the way back the ends are swapped, so the game draws the fleet sailing home.
    buffer.writeInt(voyage.returns ? voyage.target : voyage.source);
    buffer.writeInt(voyage.returns ? voyage.source : voyage.target);
    // A voyage from 1000 to 1600 has 150 seconds left at 1450, and the whole duration of 600
    // follows. An overdue voyage gives 0, not a negative time.
    buffer.writeInt(left);
    buffer.writeInt(voyage.endsAt - voyage.startsAt);
    // A fleet counts as hostile only while it heads for the viewer's home itself, not for an
    // island, a return or a mission to guard him.
    bool comesForHim = voyage.target == home && voyage.islandSid == 0 && !voyage.returns && voyage.mission != FleetRules::coverMission;
    buffer.writeByte(voyage.source == home ? Own : comesForHim ? Enemy : Other);
}

void Sea::writeRoutes(client::IoBuffer& buffer, int start, int width, int height, const PlayerState& viewer) const
{
    int now = client::currentTimeSeconds();
    int count = 0;
    client::IoBuffer records;
    m_world.eachPlayer(m_realm, [&](const PlayerState& player) {
        for (const VoyageState& voyage : player.voyages) {
            // The list form of minmax returns copies, so the temporary values from columnOf() may
            // be used after this line.
            auto [left, right] = std::minmax({ columnOf(voyage.source), columnOf(voyage.target) });
            auto [top, bottom] = std::minmax({ rowOf(voyage.source), rowOf(voyage.target) });
            // Compares the rectangle around the route with the block. For columns 10 to 19, a
            // route from 5 to 30 crosses, though neither end lies inside. A slanting route may be
            // sent even if its line misses the block.
            bool crosses
                = left < columnOf(start) + width && right >= columnOf(start) && top < rowOf(start) + height && bottom >= rowOf(start);
            // The player to whom the fleet sails has it in his list, too; only the owner's entry is sent to the game.
            if (voyage.stays || !crosses || voyage.source != player.cell)
                continue;
            writeRoute(records, voyage, viewer.cell, now);
            ++count;
        }
    });
    // The count stands before the records, which is why they were gathered in a buffer of their
    // own.
    buffer.writeInt(count);
    buffer.write(records.unread().data(), records.length());
}

void Sea::tellIslands(const std::vector<int>& cells, const Session* except) const
{
    for (auto& [name, account] : m_world.accounts) {
        // The lock keeps the session alive while it is used; an account that is offline gives
        // null.
        auto session = account.session.lock();
        const PlayerState* viewer = roleOn(account, m_realm);
        if (!session || session.get() == except || session->realm != m_realm || !viewer)
            continue;
        for (int cell : cells) {
            client::IoBuffer news;
            news.writeByte(NewsPush::IslandAtSea);
            // Written anew for each viewer, since the flags for alliance, enemy and war depend on
            // who is looking.
            writeIsland(news, cell, *viewer);
            session->push(ClientPort::news, news);
        }
    }
}

} // namespace practice
