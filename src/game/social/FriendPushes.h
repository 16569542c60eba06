#pragma once

#include "game/core/ForePort.h"

// What the server pushes about friends and their requests
extern const ForePort::Pushes friendPushes;
