#pragma once

#include "server/Command.h"

namespace practice {

// The requests on ServerPort::allianceBattle
Commands islandCommands();
Commands strongholdCommands();

} // namespace practice
