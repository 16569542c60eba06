#pragma once

#include <string>

// "You have: 40 (+12 at sea)"
std::string ownedShips(int sid);
