#pragma once

// The frames of portraits that code names, by their sid
struct FrameSid {
    static constexpr int monthCard = 51009; // a frame for players with a monthly card
};
