#pragma once

#include <string>

namespace practice {

class PlayerState;
struct World;

// What game masters have done to a player
struct SentenceState {
    using Owner = PlayerState;
    int silentUntil = 0;
    bool isBanned = false;
};

// Carries out an order of a game master, which comes as an HTTP form with the name and password of his account. Returns "fail" if the
// password is wrong or none of the account's players is a game master, if it isn't clear which player is meant, or if the server doesn't
// know the device to ban.
std::string answerGameMaster(World& world, const std::string& form);

} // namespace practice
