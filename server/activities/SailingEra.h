#pragma once

#include "server/activities/Chain.h"

namespace practice {

struct Area;
extern const Area sailingEraArea;

using SailingEraState = ChainState;

} // namespace practice
