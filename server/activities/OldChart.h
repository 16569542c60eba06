#pragma once

#include <vector>

namespace practice {

struct Area;
extern const Area oldChartArea;

// How a player has sailed from port to port on the old sea chart, in one round of it
struct OldChartState {
    int round = -1;
    int port = 0; // a sid; 0 before the first voyage
    std::vector<int> finds; // one a voyage, by its place among them all
};

} // namespace practice
