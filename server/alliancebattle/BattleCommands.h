#pragma once

#include "server/Command.h"

namespace practice {

Commands stageCommands(); // ServerPort::stage, and who has fought there
Commands warCommands();

} // namespace practice
