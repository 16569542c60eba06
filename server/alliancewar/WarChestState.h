#pragma once

#include <array>
#include <cstdint>
#include <map>

namespace practice {

class PlayerState;
class RealmState;

// A building that an alliance raises for its wars
struct WarBuildingState {
    int level = 0;
    int points = 0; // points that the building has towards its next level
};

struct WarDonorState {
    std::array<int, 4> given {}; // material given today, this week, this month, and ever
};

// What an alliance has for its wars
struct WarChestState {
    std::int64_t material = 0;
    std::int64_t points = 0; // points that can be put into buildings
    std::map<int, WarBuildingState> buildings;
    std::map<int, WarDonorState> donors;
};

struct WarChestsState {
    using Owner = RealmState;
    std::map<int, WarChestState> all;
    int day = 0; // the day of the donors' lists
    int nextAt = 0; // when a member whom the server plays donates next
};

// What a member has done today, and his points for the shop
struct WarShareState {
    using Owner = PlayerState;
    int day = 0; // the day to which `donations` and `bought` belong
    int donations = 0;
    std::map<int, int> bought; // numbers of bought props, by sid
    int points = 0; // points to spend in the alliance's shop
};

} // namespace practice
