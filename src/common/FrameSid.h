#pragma once

// The frames of portraits that code names, by their sid
struct FrameSid {
    static constexpr int monthCard = 51009; // for as long as the player has a monthly card
};
