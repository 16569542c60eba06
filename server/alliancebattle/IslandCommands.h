#pragma once

#include "server/Command.h"

namespace practice {

// On port 1023
Commands islandCommands();
Commands strongholdCommands();

} // namespace practice
