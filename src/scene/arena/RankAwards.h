#pragma once

#include "sample/AwardObj.h"

#include <string>
#include <vector>

// Shows over any screen which rewards the player gets for his rank.
void showRankAwards(int rank, const std::vector<AwardObj>& awards, const std::string& note);
