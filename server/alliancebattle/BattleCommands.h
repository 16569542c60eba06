#pragma once

#include "server/Command.h"

namespace practice {

Commands stageCommands(); // answers the requests on ServerPort::stage, and those for the lists of fights
Commands warCommands();

} // namespace practice
