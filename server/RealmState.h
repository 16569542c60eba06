#pragma once

#include "server/Parts.h"
#include "server/Records.h"
#include "server/player/Looks.h"

#include <cstddef>
#include <memory>
#include <set>
#include <string>
#include <string_view>
#include <vector>

namespace practice {

class PlayerState;
class Session;
struct World;

// What the players of one game server share, and the way from one player to the others
class RealmState : public Parts<RealmState> {
public:
    RealmState() = default; // for a player who belongs to no World: nobody else is there
    RealmState(World& world, std::size_t realm)
        : m_world(&world)
        , m_realm(realm)
    {
    }

    std::size_t number() const { return m_realm; } // the number of the game server
    const char* name() const;
    std::vector<const PlayerState*> everybody() const; // also invented players
    std::vector<PlayerState*> met() const; // without invented players whom nobody has met yet
    const PlayerState* find(int id) const; // null where no player has this id
    const PlayerState* find(std::string_view name) const; // also finds players by former names, which stand in others' mails
    // Returns a player so that something can happen to him. An invented player is saved from then on.
    PlayerState& changeable(const PlayerState& player) const;

    // Sends a push as soon as the current request has been answered. Returns false where nobody plays this player now.
    bool push(const PlayerState& player, const Push& push) const;
    void pushToAll(const Push& push) const;
    bool isPlayed(const PlayerState& player) const { return sessionOf(player) != nullptr; }

    // The time when an area has something to do, even if nobody sends a request
    int nextDue() const;
    void advance(int now);

    int clock = 0; // the time up to which everything has been worked out
    std::set<std::string> begunAreas;
    std::map<int, LookState> looks; // what others last heard of each player, by his id. It isn't saved, since each login tells it anew.

private:
    std::shared_ptr<Session> sessionOf(const PlayerState& player) const;

    World* m_world = nullptr;
    std::size_t m_realm = 0;
};

} // namespace practice
