#pragma once

#include <array>
#include <cstddef>

namespace practice {

// A game server in the list of the game centre. The last one in the list is never running.
struct Realm {
    const char* id;
    const char* name;
    const char* area;
    int state; // a state of ServerEntry
};

struct Region {
    const char* code;
    const char* name;
    const char* flag; // the name of a picture
};

inline constexpr std::size_t realmCount = 2;
inline constexpr std::array<Region, 2> regions { { { "atlantic", "Atlantic", "atlantic.png" }, { "pacific", "Pacific", "pacific.png" } } };
inline constexpr std::array<Realm, realmCount + 1> realms { {
    { "1", "Dawn Harbour", "atlantic", 2 },
    { "2", "Coral Bay", "pacific", 2 },
    { "3", "Storm Point", "atlantic", 3 },
} };

} // namespace practice
