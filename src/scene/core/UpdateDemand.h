#pragma once

#include <string>

// Shows that this version of the game is too old to be played. The player can only open the address of the update.
class UpdateDemand {
public:
    static void show(const std::string& address);
};
