#pragma once

#include "server/activities/Chain.h"

namespace practice {

struct Area;
extern const Area sailingEraArea;

// How far a player has come on the route through the centuries
using SailingEraState = ChainState;

} // namespace practice
