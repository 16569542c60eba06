#pragma once

namespace client {

// The constants that client and server must agree on. The installation's settings can name others, to
// play on another server.
struct Protocol {
    int randomMask = 123459876; // what ServerRandom mixes into its state before each step; not negative
    int serialState = 0x1D872B41; // the state from which each connection draws its serial numbers
    int firstSerial = 0x0BADCAFE; // the serial number of a connection's first frame

    static const Protocol& current();
    // Before anything connects.
    static void use(const Protocol& protocol);
};

} // namespace client
