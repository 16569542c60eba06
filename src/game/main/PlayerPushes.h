#pragma once

#include "game/core/ForePort.h"

// The player himself: level, resources, bag, tasks, services, rewards.
extern const ForePort::Pushes playerPushes;
