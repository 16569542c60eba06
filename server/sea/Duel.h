#pragma once

#include "common/FightKind.h"
#include "server/sea/Battle.h"

namespace practice {

// A fight of two players that costs no ships: in the arena, or over a convoy. Each of them has a report of his own, whose type
// says on which side he stood.
struct Duel {
    // Into the player's mail; what he has sunk and won counts for him
    MailState& report(PlayerState& player, ReportKind::Value type, const std::string& other) const;

    const Battle& battle;
    int at;
    std::vector<RewardState> loot {}; // of the attacker; that of a raid is the defender's loss
    int attackerRank = 0; // in the arena, before the fight
    int defenderRank = 0;
};

// Where no ship can be lost, officers come along with the server's own players, whose ports stay as they are. Their fleets are
// those of `fullFleetOf`.
BattleSide duelist(const PlayerState& player, const std::vector<FleetState>& fleets);

// What a player has sunk in such a fight, and his victory
void countDuel(PlayerState& player, const Battle& battle, Battle::Side own);

} // namespace practice
