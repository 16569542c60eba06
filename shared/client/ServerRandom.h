#pragma once

namespace client {

// Random numbers that client and server can both calculate: the same seed gives the same sequence.
class ServerRandom {
public:
    ServerRandom(); // seeded with the clock
    explicit ServerRandom(int seed)
        : m_state(seed)
    {
    }

    int randomInt(); // a random number from 0 to 2^31 - 2
    // A random number from the smaller argument up to the larger one, which is excluded.
    int randomInt(int a, int b);

private:
    int m_state;
};

// Gives the serial numbers with which the frames to the server begin. They aren't consecutive, but random numbers that
// both sides calculate.
class NormalSerialNumHandle {
public:
    NormalSerialNumHandle();

    void initSn(int seed) { m_current = seed; }
    int serial(); // the serial number for the frame that is sent now; the next call returns the next one
    int next(); // skips a serial number, and returns the one that serial() returns next

private:
    int m_current;
    ServerRandom m_random;
};

} // namespace client
