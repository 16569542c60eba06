#pragma once

#include "server/Records.h"

#include <vector>

namespace practice {

class PlayerState;
class RealmState;

// Who is king of a game server, and until when others can take the crown from him
struct CrownState {
    using Owner = RealmState;
    int king = 0; // the king's id; 0 if nobody is king
    std::vector<FleetState> fleets; // ships that defend the crown
    int contest = 0;
    int endsAt = 0; // when the contest for the crown ends
    int rivalAt = 0; // when a player whom the server plays attacks the king next
};

// What a player has done for the crown
struct CrownFighterState {
    using Owner = PlayerState;
    int contest = 0; // the contest for the crown to which the player's points and chests belong
    int points = 0;
    int chests = 0; // opened chests, a bit for each, from bit 1 on
    int waitsUntil = 0; // when the player can fight for the crown again
    int supportDay = 0; // the day on which aircraft last helped the player for free

    bool hasNews = false; // whether the player's game still has to be told his new points and waiting time for the crown
};

} // namespace practice
