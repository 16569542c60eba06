#pragma once

#include <cstddef>
#include <string>

namespace practice {

class PlayerState;
class RealmState;
struct World;

// What others see of a player without asking for his card. Each text is what they were last told.
struct LookState {
    std::string home; // what the map tells of the player's home
    std::string face; // the player's name and portrait, as in lists of friends
    std::string strength; // the player's level and strength, as in the list of his alliance's members
};

// Compares what others see of each player with what they were last told, and tells them what has changed.
void tellNewLooks(World& world, std::size_t realm);

// Changes the player's name wherever others have it: in mails and chats, on fleets under way, and in what alliances
// remember.
void followNewName(RealmState& realm, const PlayerState& player, const std::string& before);

} // namespace practice
