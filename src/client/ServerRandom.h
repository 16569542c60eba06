#pragma once

namespace client {

// The random numbers that client and server draw alike: the same seed gives the same sequence.
class ServerRandom {
public:
    ServerRandom(); // seeded with the clock
    explicit ServerRandom(int seed)
        : m_state(seed)
    {
    }

    int randomInt(); // 0 to 2^31 - 2
    // Between the two, the smaller included, the larger not, whichever comes first.
    int randomInt(int a, int b);

private:
    int m_state;
};

// The serial numbers of one connection's frames.
class NormalSerialNumHandle {
public:
    NormalSerialNumHandle();

    void initSn(int seed) { m_current = seed; }
    int serial(); // this frame's
    int next(); // skips one

private:
    int m_current;
    ServerRandom m_random;
};

} // namespace client
