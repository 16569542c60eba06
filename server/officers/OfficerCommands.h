#pragma once

#include "server/Command.h"

namespace practice {

// On port 1031
Commands officerCommands(); // recruiting, places, formations and the tutorial
Commands growthCommands(); // what officers learn and become
Commands superChipCommands(); // with their mines, and awakening
// On port 1006
Commands duelCommands();

} // namespace practice
