#pragma once

// Where a fleet is to be put together and no ship is free: says so, with the way to the shipyard.
void tellNoShips();
