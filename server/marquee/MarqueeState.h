#pragma once

namespace practice {

struct Area;
extern const Area marqueeArea;

// The harbour sends all who are playing a line of news every few minutes.
struct MarqueeState {
    int period = 0; // number of the period of a few minutes for which the last line was sent
};

} // namespace practice
