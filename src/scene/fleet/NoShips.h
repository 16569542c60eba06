#pragma once

#include <string>

// Tells the player that no ship is free, and offers to open the list of fleets that he can call home, or else the
// shipyard.
void tellNoShips();
// Says that no ship is free, and where the player's ships are or could come from.
std::string noShipsText();
// Says that too few ships are free, and where the player's other ships are.
std::string fewShipsText();
