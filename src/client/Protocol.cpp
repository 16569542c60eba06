/*
 * Holds the one set of protocol constants for the process, which begins with the built-in defaults
 * until settings replace it.
 */
#include "client/Protocol.h"

#include "engine/base/Log.h"
#include "engine/file/Settings.h"

namespace client {

namespace {

Protocol protocol;

} // namespace

const Protocol& Protocol::current() { return protocol; }

void Protocol::readSettings()
{
    const auto& settings = engine::Settings::instance();
    const Protocol defaults;
    Protocol read;
    read.randomMask = settings.getInteger("protocol_random_mask", defaults.randomMask);
    read.serialState = settings.getInteger("protocol_serial_state", defaults.serialState);
    read.firstSerial = settings.getInteger("protocol_first_serial", defaults.firstSerial);
    // The three values are taken over together: a negative mask leaves the former set whole.
    if (engine::check(read.randomMask >= 0, "protocol_random_mask is negative"))
        protocol = read;
}

} // namespace client
