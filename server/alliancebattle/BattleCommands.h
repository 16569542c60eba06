#pragma once

#include "server/Command.h"

namespace practice {

Commands stageCommands(); // port 1017, and who has fought there
Commands warCommands();

} // namespace practice
