#pragma once

#include "game/core/ForePort.h"

// What reaches the alliance on the player's own port: its battle over islands, names and the banner.
extern const ForePort::Pushes alliancePushes;
