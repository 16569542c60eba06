#pragma once

#include "server/Records.h"

#include <vector>

namespace practice {

struct Area;
extern const Area crownArea;

// Who is king of a game server, and until when others can take the crown from him
struct CrownState {
    int king = 0; // a player's id; 0: nobody
    std::vector<FleetState> fleets; // that defend it
    int contest = 0; // a number
    int endsAt = 0; // this contest
    int rivalAt = 0; // when one of the server's own players tries
};

// What a player has done for the crown
struct CrownFighterState {
    int contest = 0; // that the next three belong to
    int points = 0;
    int chests = 0; // a bit each, from 1
    int waitsUntil = 0; // before he may fight again
    int supportDay = 0; // on which he had his free aircraft

    bool hasNews = false; // that the game wasn't told yet
};

} // namespace practice
