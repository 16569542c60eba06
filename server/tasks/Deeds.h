#pragma once

namespace practice {

class PlayerState;

// What players do, as tasks and achievements count it. The players' file has these numbers.
enum class Deed {
    None,
    Upgrade,
    Ship,
    Research,
    Item,
    Victory,
    Sinking = 7,
    Attack,
    Haul,
    Scout,
    ArenaFight,
    Help,
    Order,
    Duel,
    Raid,
    Conquest,
    Convoy,
    Boss,
    AllianceBoss,
    Assault,
    Spending, // counts the gems that the player spends
    Donation,
    Present,
    Search // counts searches for officers, and opened boxes with their chips
};

// Counts a deed, and checks the tasks. Each command that lets the player do something which tasks ask for has to call
// this.
void note(PlayerState& player, Deed deed, int times = 1);
// Only counts a deed: the caller checks the tasks later, or needn't yet.
void countDeed(PlayerState& player, Deed deed, int times = 1);
// Looks which tasks, orders of the day and achievements have come further.
void checkTasks(PlayerState& player);
int timesOf(const PlayerState& player, Deed deed);
template <Deed deed> int timesOf(const PlayerState& player) { return timesOf(player, deed); }
// Raises the counts to what the player's possessions prove, for players from before deeds were counted.
void countEarlierDeeds(PlayerState& player);

} // namespace practice
