#pragma once

#include <map>
#include <string>
#include <vector>

namespace practice {

class PlayerState;

// The players who have come by this player's invitation, and the rewards that he gets for them
struct ComradesState {
    using Owner = PlayerState;
    std::vector<int> recruits; // ids of the players whom this one has invited, in the order in which they came
    int recruiter = 0; // the id of the player who has invited this one
    std::map<int, int> claimed; // how often the player has claimed each reward, by the reward's id

    // How often each reward had been earned when the game last heard of them, by the reward's id.
    std::map<int, int> told;
    bool hasNewRecruit = false;
    std::string looks; // what the game's list of comrades shows, as the game last heard of it
};

// The newcomer enters the number of the player who has invited him. Returns that player; null if nobody has the number.
const PlayerState* followInvitation(PlayerState& newcomer, const std::string& code);

} // namespace practice
