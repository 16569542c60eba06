#pragma once

#include "game/core/ForePort.h"

// Friends, and what they ask for.
extern const ForePort::Pushes friendPushes;
