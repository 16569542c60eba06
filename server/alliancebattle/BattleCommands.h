#pragma once

#include "server/Command.h"

namespace practice {

Commands stageCommands(); // requests on ServerPort::stage, and who has fought in a stage
Commands warCommands();

} // namespace practice
