#pragma once

#include "common/FightKind.h"
#include "server/sea/Battle.h"

namespace practice {

// A battle over a cell of the world map.
struct FightAtSea {
    const Battle& battle;
    PlayerState& attacker;
    PlayerState* defender; // null: whoever lies there by himself
    const VoyageState& voyage; // the attacker's, with what it takes home
    std::vector<RewardState> rewards {}; // of the attacker
    PlayerState* guest = nullptr; // whose fleet has protected the defender's home
    int prosperityLost = 0; // by the defender
    const VoyageState* sunk = nullptr; // the defender's fleet, with what it had gathered
};

// All of them learn of it by a report that they can replay.
void mailReports(const FightAtSea& fight);
// A fleet comes home without a fight.
void mailReturn(PlayerState& owner, const VoyageState& voyage, ReportKind::Value type, const std::string& target = {});
// What it has gathered is unloaded.
void mailHaul(PlayerState& owner, const VoyageState& voyage);
// Whom it has protected sends it home.
void mailFarewell(PlayerState& owner, const PlayerState& host, int now);

} // namespace practice
