#pragma once

#include "client/IoBuffer.h"
#include "common/MapGrid.h"
#include "server/World.h"

#include <vector>

namespace practice {

// The sea that all players of one game server share. The server keeps no islands; they follow from the numbers of
// their cells. Cells count row by row from the upper left corner.
class Sea {
public:
    static constexpr int columns = MapGrid::columns;
    static constexpr int rows = MapGrid::rows;
    static constexpr int openWaterSid = 600; // the template of open water
    static constexpr int monsters = 1510; // the template of an elite monster is this number plus the monster's rank from 1 to 10

    Sea(World& world, std::size_t realm)
        : m_world(world)
        , m_realm(realm)
    {
    }

    static bool isOnMap(int cell) { return MapGrid::isOnMap(cell); }
    static bool isProtected(const PlayerState& player);
    void endProtection(PlayerState& player) const;
    // The template of the island on a cell.
    static int islandOn(int cell);
    // The pirates who defend an island that no player holds. The smallest islands have none.
    static std::vector<FleetState> garrisonOf(int cell);
    // The player whose home is on the cell; null if there is none.
    const PlayerState* playerOn(int cell) const;
    // Returns the player whose home is on the cell, so that something can happen to him; null if there is none. An invented player is
    // saved from then on.
    PlayerState* changeable(int cell) const;
    // The fleet that stays at an island, and its owner. Both are null if no fleet stays there.
    struct Holder {
        const PlayerState* player = nullptr;
        const VoyageState* fleet = nullptr;
    };
    Holder holderOf(int cell) const;
    // Whether a home could move to the cell.
    bool isFree(int cell) const;
    // Finds a home for a new player: near the first home, with no other home beside it, but with a small island for his first fleet.
    int findHome() const;
    // Finds a home for a neighbour whom the server has invented: among the new players, but where none of them would
    // settle.
    int findNeighbourHome() const;
    // Finds a home for an invented player; `place` from 0 to 1 tells how far from the first home, since the stronger live farther out.
    int findStrangersHome(int number, float place) const;
    // Finds a home anywhere on the map, with no other home beside it, but with a small island.
    int findFarHome() const;

    // Writes the island or home on the cell as PreviewIsland reads it.
    void writeIsland(client::IoBuffer& buffer, int cell, const PlayerState& viewer) const;
    void writeOwner(client::IoBuffer& buffer, const PlayerState& player, const PlayerState& viewer) const;
    // Writes the routes of all fleets that cross a block, with the colours that the viewer sees.
    void writeRoutes(client::IoBuffer& buffer, int start, int width, int height, const PlayerState& viewer) const;
    // Writes one route for the player who lives at `home`. If the fleet has arrived, the game takes the route off the
    // map.
    static void writeRoute(client::IoBuffer& buffer, const VoyageState& voyage, int home, int now);
    // Sends the islands on these cells to all connected players but `except`.
    void tellIslands(const std::vector<int>& cells, const Session* except) const;

private:
    bool hasRoom(int cell) const;
    bool hasRoomForNewcomer(int cell) const;
    bool isOutOfTheWay(int cell) const;
    template <class Fits> static int nearestHome(int from, Fits fits);

    World& m_world;
    std::size_t m_realm;
};

} // namespace practice
