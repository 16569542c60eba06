#pragma once

#include "server/Command.h"

namespace practice {

extern const Commands officerCommands;

} // namespace practice
