#pragma once

#include "server/Command.h"

namespace practice {

// On ServerPort::allianceBattle
Commands islandCommands();
Commands strongholdCommands();

} // namespace practice
