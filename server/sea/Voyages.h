#pragma once

#include "server/World.h"

#include <optional>

namespace practice {

// When a fleet has earned the greatest bonus at an island of gems, and comes home by itself; 0 for all others
int endOfGems(const VoyageState& voyage);

// The fleets of one game server that are under way.
class Voyages {
public:
    Voyages(World& world, std::size_t realm)
        : m_world(world)
        , m_realm(realm)
    {
    }

    // Brings everybody's things up to this moment; fleets that have arrived do what they came for.
    void settle(int now);
    // The ships are the player's until now.
    void send(PlayerState& player, VoyageState voyage, int now);
    void callBack(PlayerState& player, VoyageState& voyage, int now);
    // Takes a fleet off the lists of its owner and of whom it went to.
    void end(PlayerState& player, int id);
    // Whoever goes for good takes his fleets along. Those of others that sail to him or guard him come home.
    void leave(PlayerState& player, int now);
    // Tells whoever is playing what has changed.
    void tellOthers(const Session* except, int now) const;

private:
    struct Arrival {
        PlayerState* owner;
        int voyage;
    };

    template <class Visit> void eachPlayer(Visit visit) const;
    static int dueAt(const VoyageState& voyage); // never for one that waits to be called back
    void arrive(PlayerState& owner, const VoyageState& voyage);
    void attackHome(PlayerState& owner, VoyageState voyage, PlayerState& target);
    static void plunder(VoyageState& voyage, PlayerState& target);
    // The fleet that the player has chosen among those that others have sent to protect him
    std::optional<Arrival> guestOf(PlayerState& player) const;
    void occupy(PlayerState& owner, VoyageState voyage);
    static bool beatGarrison(PlayerState& owner, VoyageState& voyage);
    // Home, where any ships are left
    void retreat(PlayerState& owner, const VoyageState& voyage);
    void comeHome(PlayerState& owner, const VoyageState& voyage);
    void change(PlayerState& owner, const VoyageState& voyage);
    // On the maps of all who don't have it in their lists
    void showRoute(const VoyageState& voyage) const;

    World& m_world;
    std::size_t m_realm;
};

} // namespace practice
