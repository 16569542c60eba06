#pragma once

#include "game/core/ForePort.h"

// News of the alliance that comes on the player's own port: its battle over islands, names and the banner.
extern const ForePort::Pushes alliancePushes;
