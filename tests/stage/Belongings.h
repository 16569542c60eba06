#pragma once

#include <cstdint>
#include <map>
#include <string>

class Player;

// What the player has, by name: "prop 1005" -> 3. With the ships that are away and the orders that aren't finished, so that
// nothing gets lost or doubled unseen. The client's copy has to be the same after a new login. Names that end in " ends"
// are times.
using Belongings = std::map<std::string, std::int64_t>;
Belongings belongingsOf(Player& player);

// What belongs to a feature is listed in a file of its own in belongings/:
//
//   static Owned spies([](Player& player, Belongings& all) { all["spies"] = ...; });
struct Owned {
    explicit Owned(void (*list)(Player& player, Belongings& all));
};

// What all members of an alliance know of it
Belongings sharedOf(const Belongings& all);

// "gems 100 -> 90, prop 1005 3 -> 4"; empty where nothing differs. Some of a resource may have been produced meanwhile.
std::string differences(const Belongings& before, const Belongings& after);

// How many seconds it takes until a job, an order or a voyage ends.
int secondsToNextChange(Player& player);
