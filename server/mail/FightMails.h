#pragma once

#include "common/FightKind.h"
#include "server/sea/Battle.h"

namespace practice {

// A battle on a cell of the world map.
struct FightAtSea {
    const Battle& battle;
    PlayerState& attacker;
    PlayerState* defender; // null if the attacked ships belong to no player
    const VoyageState& voyage; // the attacker's voyage, with what it takes home
    std::vector<RewardState> rewards {}; // what the attacker has won apart from what the voyage takes home
    PlayerState* guest = nullptr; // the player whose fleet has protected the defender's home
    int prosperityLost = 0; // how much the prosperity of the defender's port has fallen
    const VoyageState* sunk = nullptr; // the defender's fleet that was sunk, with what it had gathered
};

// Sends each player concerned a report with the battle, which he can replay.
void mailReports(const FightAtSea& fight);
// Reports that a fleet has come home without a fight.
void mailReturn(PlayerState& owner, const VoyageState& voyage, ReportKind::Value type, const std::string& target = {});
// Reports what a fleet has gathered and unloaded at home.
void mailHaul(PlayerState& owner, const VoyageState& voyage);
// Reports that the player whose home the fleet protected has sent it back.
void mailFarewell(PlayerState& owner, const PlayerState& host, int now);

} // namespace practice
