#pragma once

#include "server/activities/Chain.h"

namespace practice {

struct Area;
extern const Area sailingEraArea;

// A player's progress on the route of the sailing era
using SailingEraState = ChainState;

} // namespace practice
