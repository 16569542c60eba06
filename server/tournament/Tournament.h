#pragma once

// The course of a tournament. It takes half an hour, and then the next one begins.

#include "server/tournament/Captains.h"

namespace practice {

struct Timetable {
    explicit Timetable(const CupState& cup);

    int stageBegins(int stage) const { return qualifyingEnds + (stage - 1) * stageLength; }
    int fightBegins(int stage) const { return stageBegins(stage) + stageLength / 2; }
    int fightEnds(int stage) const { return stageBegins(stage) + stageLength * 5 / 6; }
    int ends() const { return stageBegins(stages + 1) + 240; }

    static constexpr int stages = 6; // number of stages in the finals
    static constexpr int stageLength = 180;
    int enrolmentBegins, enrolmentEnds, qualifyingBegins, qualifyingEnds;
};

int stageOf(const CupState& cup); // the present stage of the finals; 0 before the finals
bool canSaveFleets(const PlayerState& player, int now);
bool canBet(const CupState& cup, int now);

void beginTournaments(RealmState& realm, int now);
void advanceTournament(RealmState& realm, int now);
int nextInTournament(const RealmState& realm);
// Tells everybody a finalist's new name and look.
void followFinalist(RealmState& realm, const PlayerState& player);

// The rewards of one type: 0 is for the player's bets, 1 to 8 are for how far he came, from champion to qualifying.
std::vector<RewardState> tournamentRewards(const PlayerState& player, int type);
int placeReward(const PlayerState& player);

void writeTournament(const PlayerState& player, client::IoBuffer& buffer);
void writeBets(const PlayerState& player, client::IoBuffer& buffer);

} // namespace practice
