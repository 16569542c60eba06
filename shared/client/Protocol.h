#pragma once

namespace client {

// The constants on which client and server must agree. The installation's settings can set others, to connect to
// another kind of server.
struct Protocol {
    int randomMask = 123459876; // mixed (XOR) into the state of ServerRandom before each step; never negative
    int serialState = 0x1D872B41; // seed of the random numbers that each connection uses as serial numbers of its frames
    int firstSerial = 0x0BADCAFE; // the serial number of a connection's first frame

    static const Protocol& current();
    // Must be called before the first connection is opened.
    static void use(const Protocol& protocol);
};

} // namespace client
