#pragma once

#include "engine/base/Geometry.h"

// A finger that lies on the screen for so long, while the game goes on.
void pressFor(float seconds, engine::Point place);
