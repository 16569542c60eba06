#pragma once

#include <string>

// Tells how many ships of a kind the player has, such as "You have: 40 (+12 at sea)".
std::string ownedShips(int sid);
