#pragma once

#include "sample/AwardObj.h"

#include <string>
#include <vector>

// What the player's place in a ranking earns him, in a pane over any screen
void showRankAwards(int rank, const std::vector<AwardObj>& awards, const std::string& note);
