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

// Their forms come over HTTP, with the name and password of an account that plays one of them. "fail" where that is wrong, nobody
// has the player's name, or somebody on each game server and the master is on none, or where a device is banned that nobody knows.
std::string answerGameMaster(World& world, const std::string& form);

} // namespace practice
