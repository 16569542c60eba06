#pragma once

#include <cstddef>
#include <string>

namespace practice {

class PlayerState;
class RealmState;
struct World;

// What others see of a player without asking for his card, as they were last told.
struct LookState {
    std::string home; // on the map
    std::string face; // and name, in lists of friends
    std::string strength; // in the list of his alliance's members
};

// Tells everybody who sees a player that has changed since the last time.
void tellNewLooks(World& world, std::size_t realm);

// Whoever knows the player, knows his new name: in mails and chats, of fleets on their way, and in what alliances remember.
void followNewName(RealmState& realm, const PlayerState& player, const std::string& before);

} // namespace practice
