#pragma once

#include "client/IoBuffer.h"
#include "common/MapGrid.h"
#include "server/World.h"

#include <vector>

namespace practice {

// The sea that all players of one game server share. Only homes and fleets are kept; what else lies on a cell is worked
// out from its index. Cells count row by row from the upper left corner.
class Sea {
public:
    static constexpr int columns = MapGrid::columns;
    static constexpr int rows = MapGrid::rows;
    static constexpr int openWater = 600; // a template
    static constexpr int monsters = 1510; // the templates of the elite, less their rank of 1 to 10
    static constexpr int coverMission = 2; // of a fleet that guards somebody else's home

    Sea(World& world, std::size_t realm)
        : m_world(world)
        , m_realm(realm)
    {
    }

    static bool isOnMap(int cell) { return MapGrid::isOnMap(cell); }
    static bool isProtected(const PlayerState& player);
    void endProtection(PlayerState& player) const;
    // The template of the island on that cell
    static int islandOn(int cell);
    // Whoever defends an island that nobody holds; the smallest lie open.
    static std::vector<FleetState> garrisonOf(int cell);
    // Who lives there; null where nobody does.
    const PlayerState* playerOn(int cell) const;
    // The same, to let something happen to him
    PlayerState* meet(int cell) const;
    // The fleet that stays on that cell, and whose it is; null where none does.
    struct Holder {
        const PlayerState* player = nullptr;
        const VoyageState* fleet = nullptr;
    };
    Holder holderOf(int cell) const;
    // Where somebody could live
    bool isFree(int cell) const;
    // For somebody who has just come: close to others, with water around.
    int findHome() const;
    // For somebody who is there from the beginning: in the middle of those who come, but not in the way of any.
    int findNeighbourHome() const;
    // Likewise, and the farther away the stronger: the place goes from 0 to 1.
    int findStrangersHome(int number, float place) const;
    // Anywhere
    int findFarHome() const;

    // As the game reads it
    void writeIsland(client::IoBuffer& buffer, int cell, const PlayerState& viewer) const;
    void writeOwner(client::IoBuffer& buffer, const PlayerState& player, const PlayerState& viewer) const; // of a home
    // Routes of fleets that cross this block, as that player sees them
    void writeRoutes(client::IoBuffer& buffer, int start, int width, int height, const PlayerState& viewer) const;
    // One of them, for the player who lives there. Where the fleet has arrived, it takes the route off the map.
    static void writeRoute(client::IoBuffer& buffer, const VoyageState& voyage, int home, int now);
    // What has changed there, to all who are playing but the one who changed it.
    void tellIslands(const std::vector<int>& cells, const Session* except) const;

private:
    template <class Visit> void eachPlayer(Visit visit) const;
    bool hasRoom(int cell) const;
    bool hasRoomForNewcomer(int cell) const;
    bool isOutOfTheWay(int cell) const;
    template <class Fits> static int nearestHome(int from, Fits fits);

    World& m_world;
    std::size_t m_realm;
};

} // namespace practice
