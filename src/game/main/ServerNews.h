#pragma once

#include <deque>
#include <string>

// What the server tells everybody now and then, until each text has run over the screen. The same player still hears it
// after a new login.
struct ServerNews {
    static inline std::deque<std::string> waiting; // the first may be running
};
