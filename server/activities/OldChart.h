#pragma once

#include <vector>

namespace practice {

class PlayerState;

// A player's voyages from port to port on the old sea chart, in one round of the activity
struct OldChartState {
    using Owner = PlayerState;
    int round = -1;
    int port = 0; // sid of the port where the ship lies; 0 before the first voyage
    std::vector<int> finds; // what each voyage has found, as an index into the list of all finds
};

} // namespace practice
