#pragma once

#include "common/FightKind.h"
#include "server/sea/Battle.h"

namespace practice {

struct MailState;

// A fight of two players that costs no ships, in the arena or over a convoy. Each player gets his own report.
struct Duel {
    // Mails the report to the player, and counts the ships that he has sunk and his victory.
    MailState& report(PlayerState& player, ReportKind::Value type, const std::string& other) const;

    const Battle& battle;
    int at;
    std::vector<RewardState> loot {}; // what the attacker wins; in a raid, the defender loses it
    int attackerRank = 0; // the attacker's rank in the arena before the fight
    int defenderRank = 0;
};

// A player's side in a duel. Players whom the server has invented get officers for it, whom they don't have at home; if they have no
// fleets for it, pass those of `fullFleetOf`.
BattleSide duelist(const PlayerState& player, const std::vector<FleetState>& fleets);

// Counts the ships that the player has sunk, and his victory.
void countDuel(PlayerState& player, const Battle& battle, Battle::Side own);

} // namespace practice
