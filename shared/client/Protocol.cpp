#include "client/Protocol.h"

#include "engine/base/Log.h"

namespace client {

namespace {

Protocol active;

} // namespace

const Protocol& Protocol::current() { return active; }

void Protocol::use(const Protocol& protocol)
{
    if (engine::check(protocol.randomMask >= 0, "the protocol's random mask is negative"))
        active = protocol;
}

} // namespace client
