#pragma once

#include <string>

// Where a fleet is to be put together and no ship is free: says so, with the way to those under way, or else to the shipyard.
void tellNoShips();
// The same words, and where ships could come from
std::string noShipsText();
// The same where there are too few
std::string fewShipsText();
