#pragma once

#include <string>

// Says that this version of the game can't be played any more. There is no way on but the update's address.
class UpdateDemand {
public:
    static void show(const std::string& address);
};
