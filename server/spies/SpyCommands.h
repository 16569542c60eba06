#pragma once

#include "server/Command.h"

namespace practice {

extern const Commands spyCommands;

} // namespace practice
