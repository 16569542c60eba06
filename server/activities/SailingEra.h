/*
 * Gives the sailing era its own player part, holding chain progress.
 */
#pragma once

#include "server/activities/Chain.h"

namespace practice {

struct SailingEraState : ChainState {
    using Owner = PlayerState;
};

} // namespace practice
