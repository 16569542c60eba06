#pragma once

#include "engine/base/Geometry.h"

// Presses at a place for so many seconds, while the game goes on.
void pressFor(float seconds, engine::Point place);
