#pragma once

namespace practice {

class RealmState;

// Every ten minutes, the server sends a line of news to all connected players.
struct MarqueeState {
    using Owner = RealmState;
    int period = 0; // number of the period, ten minutes long, in which the last line of news was sent
};

} // namespace practice
