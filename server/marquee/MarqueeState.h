#pragma once

namespace practice {

struct Area;
extern const Area marqueeArea;

// What the harbour tells everybody who is playing, every few minutes.
struct MarqueeState {
    int period = 0; // in which it last did
};

} // namespace practice
