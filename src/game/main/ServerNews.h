#pragma once

#include "sample/role/PlayerPart.h"

#include <deque>
#include <string>

// What the server tells everybody now and then, until each text has run over the screen.
struct ServerNews : PlayerPart {
    static ServerNews& instance() { return ofPlayer<ServerNews>(); }

    std::deque<std::string> waiting; // the first may be running
};
