#pragma once

#include "server/Command.h"

namespace practice {

// The requests about officers, which come to ServerPort::officer
Commands officerCommands(); // recruiting, library, shop, places, formations and the tutorial
Commands growthCommands(); // training, promotion, dismissal and books
Commands superChipCommands(); // super chips, their mines, and awakening
// The requests about duels, which come to ServerPort::fleet
Commands duelCommands();

} // namespace practice
