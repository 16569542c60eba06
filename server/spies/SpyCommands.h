#pragma once

#include "server/Command.h"

namespace practice {

Commands spyCommands();

} // namespace practice
