#pragma once

#include "engine/draw/Sprite.h"

// Covers the green parts of a picture with snow: lawns and trees become white; roads, water and buildings don't change.
struct SnowCover {
    static void layOn(engine::Sprite& ground);
};
