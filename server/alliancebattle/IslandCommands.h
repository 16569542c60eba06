#pragma once

#include "server/Command.h"

namespace practice {

// Requests on ServerPort::allianceBattle; strongholdCommands() has the others.
Commands islandCommands();
Commands strongholdCommands();

} // namespace practice
