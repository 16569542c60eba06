#pragma once

#include <string>

namespace practice {

struct Area;
struct World;
extern const Area gameMastersArea;

// What game masters have done to a player
struct SentenceState {
    int silentUntil = 0;
    bool isBanned = false;
};

// Carries out an order of a game master, which comes as an HTTP form with the name and password of his account. Returns "fail" if
// the password is wrong or the account has no game master. Also if no player has the given name, or if players on several game
// servers have it and the game master is on none of these servers. Also if a device shall be banned that the server doesn't know.
std::string answerGameMaster(World& world, const std::string& form);

} // namespace practice
