#pragma once

#include "game/core/ForePort.h"

// The home island: buildings, orders, ships and fleets.
extern const ForePort::Pushes islandPushes;
