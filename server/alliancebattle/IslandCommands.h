#pragma once

#include "server/Command.h"

namespace practice {

Commands islandCommands(); // on port 1023

} // namespace practice
