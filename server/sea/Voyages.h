#pragma once

#include "server/World.h"

#include <optional>

namespace practice {

// The time at which a fleet has earned the highest bonus at an island of gems, and comes home by itself; 0 for any
// other voyage.
int endOfGems(const VoyageState& voyage);

// All fleets under way on one game server.
class Voyages {
public:
    Voyages(World& world, std::size_t realm)
        : m_world(world)
        , m_realm(realm)
    {
    }

    // Brings all players up to this moment, and lets fleets that have arrived do what they were sent for.
    void settle(int now);
    // Sends a fleet whose ships the caller has taken out of the port.
    void send(PlayerState& player, VoyageState voyage, int now);
    void callBack(PlayerState& player, VoyageState& voyage, int now);
    // Takes the fleet off the lists of its owner and of the player to whom it was sent.
    void end(PlayerState& player, int id);
    // Takes a player whose account is given up off the sea: his fleets end, and other players' fleets that sail to him or
    // guard him return.
    void leave(PlayerState& player, int now);
    // Sends all connected players but `except` the news about themselves.
    void tellOthers(const Session* except, int now) const;

private:
    struct Arrival {
        PlayerState* owner;
        int voyage;
    };

    static int dueAt(const VoyageState& voyage); // the time of the fleet's next deed; never, if it waits until the player calls it back
    void arrive(PlayerState& owner, const VoyageState& voyage);
    void attackHome(PlayerState& owner, VoyageState voyage, PlayerState& target);
    static void plunder(VoyageState& voyage, PlayerState& target);
    // The fleet that guards the player's home, if he has chosen one among those that others have sent.
    std::optional<Arrival> guestOf(PlayerState& player) const;
    void occupy(PlayerState& owner, VoyageState voyage);
    static bool beatGarrison(PlayerState& owner, VoyageState& voyage);
    // Sends the fleet home, or ends the voyage if no ship is left.
    void retreat(PlayerState& owner, const VoyageState& voyage);
    void comeHome(PlayerState& owner, const VoyageState& voyage);
    void change(PlayerState& owner, const VoyageState& voyage);
    // Shows the route to all players who don't have the fleet in their lists.
    void showRoute(const VoyageState& voyage) const;

    World& m_world;
    std::size_t m_realm;
};

} // namespace practice
