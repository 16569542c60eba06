#pragma once

#include <array>
#include <cstdint>
#include <map>

namespace practice {

struct Area;
extern const Area warChestArea;

// A building that an alliance raises for its wars
struct WarBuildingState {
    int level = 0;
    int points = 0; // towards the next one
};

// What members have given, in the alliance's lists
struct WarDonorState {
    std::array<int, 4> given {}; // today, in the week, in the month, ever
};

// What an alliance has for its wars
struct WarChestState {
    std::int64_t material = 0;
    std::int64_t points = 0; // for the buildings
    std::map<int, WarBuildingState> buildings; // by sid
    std::map<int, WarDonorState> donors; // by player's id
};

struct WarChestsState {
    std::map<int, WarChestState> all; // by the alliance's id
    int day = 0; // that the donors' lists belong to
    int nextAt = 0; // when one of the server's own members gives something
};

// What a member has of it
struct WarShareState {
    int day = 0; // that the next two belong to
    int donations = 0;
    std::map<int, int> bought; // numbers by sid
    int points = 0; // for the alliance's shop
};

} // namespace practice
