#pragma once

// How a tournament goes on: it all takes half an hour, and then the next one begins.

#include "server/tournament/Captains.h"

namespace practice {

struct Timetable {
    explicit Timetable(const CupState& cup);

    int stageBegins(int stage) const { return qualifyingEnds + (stage - 1) * stageLength; }
    int fightBegins(int stage) const { return stageBegins(stage) + stageLength / 2; }
    int fightEnds(int stage) const { return stageBegins(stage) + stageLength * 5 / 6; }
    int ends() const { return stageBegins(stages + 1) + 240; }

    static constexpr int stages = 6; // of the finals
    static constexpr int stageLength = 180;
    int enrolmentBegins, enrolmentEnds, qualifyingBegins, qualifyingEnds;
};

int stageOf(const CupState& cup); // of the finals; 0 before them
bool canSaveFleets(const PlayerState& player, int now);
bool canBet(const CupState& cup, int now);

void beginTournaments(RealmState& realm, int now);
void advanceTournament(RealmState& realm, int now);
int nextInTournament(const RealmState& realm);
// A finalist stands in all lists as he looks now.
void followFinalist(RealmState& realm, const PlayerState& player);

// What it brings: gems for the bets, and something for each place, from 1 to 8
std::vector<RewardState> tournamentRewards(const PlayerState& player, int type);
int placeReward(const PlayerState& player);

// As the game reads it
void writeTournament(const PlayerState& player, client::IoBuffer& buffer);
void writeBets(const PlayerState& player, client::IoBuffer& buffer);

} // namespace practice
