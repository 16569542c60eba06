#pragma once

namespace practice {

struct Area;
extern const Area marqueeArea;

// Every few minutes, the server sends a line of news to all connected players.
struct MarqueeState {
    int period = 0; // number of the period, a few minutes long, in which the last line was sent
};

} // namespace practice
