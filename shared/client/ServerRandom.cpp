/*
 * Computes a repeatable number sequence and draws the frame serials from it. Each step mixes the
 * state with the protocol's mask first, so the sequence depends on the seed and the mask.
 */
#include "client/ServerRandom.h"

#include "client/ClientHelpers.h"
#include "client/Protocol.h"

#include <algorithm>
#include <cstdint>
#include <utility>

namespace client {

ServerRandom::ServerRandom()
    : m_state(static_cast<int>(currentTimeMillis()))
{
}

// The minimal standard generator by Park and Miller, calculated with Schrage's method, which needs no more than 32
// bits.
int ServerRandom::randomInt()
{
    int masked = m_state ^ Protocol::current().randomMask;
    int quotient = masked / 127773;
    // A masked state of 127773 gives quotient 1 and remainder 0, hence -2836, which the next step
    // wraps to 2147480811.
    m_state = 16807 * (masked - quotient * 127773) - 2836 * quotient;
    if (m_state < 0)
        m_state += 2147483647;
    return m_state;
}

int ServerRandom::randomInt(int a, int b)
{
    auto [low, high] = std::minmax(a, b);
    // Needs 64 bits, since the distance between two ints can exceed an int.
    std::int64_t range = std::int64_t { high } - low;
    return range < 2 ? low : static_cast<int>(low + randomInt() % range);
}

NormalSerialNumHandle::NormalSerialNumHandle()
    : m_current(Protocol::current().firstSerial)
    , m_random(Protocol::current().serialState)
{
}

// Hands out the old value, so a seed from initSn() is itself the first serial.
int NormalSerialNumHandle::serial() { return std::exchange(m_current, m_random.randomInt()); }
int NormalSerialNumHandle::next() { return m_current = m_random.randomInt(); }

} // namespace client
