#pragma once

#include "game/core/ForePort.h"

#include <optional>
#include <string>

// What somebody tells the whole server through a horn.
struct HornData {
    std::string senderName;
    std::string msg;
    int type = 1; // the kind of horn, 1 to 4
};

// The latest message by horn, until the banner takes it.
inline std::optional<HornData> hornMsgData;

extern const ForePort::Pushes hornPushes;
