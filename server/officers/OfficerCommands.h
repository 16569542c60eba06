#pragma once

#include "server/Command.h"

namespace practice {

// On ServerPort::officer
Commands officerCommands(); // recruiting, places, formations and the tutorial
Commands growthCommands(); // what officers learn and become
Commands superChipCommands(); // with their mines, and awakening
// On ServerPort::fleet
Commands duelCommands();

} // namespace practice
