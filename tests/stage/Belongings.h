#pragma once

#include <cstdint>
#include <map>
#include <string>

class Player;

// What the player has, by name: "prop 1005" -> 3. Ships that are away and orders that aren't finished count, too, so
// that a test sees if anything is lost or doubled. After a new login, the game has to know the same again. Entries that
// end in " ends" are times.
using Belongings = std::map<std::string, std::int64_t>;
Belongings belongingsOf(Player& player);

// Ends the names of entries that tell what the port makes of a resource in a minute: "metal a minute".
inline const std::string outputName = " a minute";

// Adds a feature's entries to the list. Each feature has a file of its own in belongings/:
//
//   static Owned spies([](Player& player, Belongings& all) { all["spies"] = ...; });
struct Owned {
    explicit Owned(void (*list)(Player& player, Belongings& all));
};

// The entries that all members of an alliance share
Belongings sharedOf(const Belongings& all);

// Describes all differences, such as "gems 100 -> 90, prop 1005 3 -> 4"; empty if there are none. Resources may have
// grown a little, since the port produces them.
std::string differences(const Belongings& before, const Belongings& after);

// Seconds until the next job, order or voyage ends, but at most until the next full minute.
int secondsToNextChange(Player& player);
