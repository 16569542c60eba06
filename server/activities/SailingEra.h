#pragma once

#include "server/activities/Chain.h"

namespace practice {

struct Area;
extern const Area sailingEraArea;

struct SailingEraState : ChainState {
    using Owner = PlayerState;
};

} // namespace practice
