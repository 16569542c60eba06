#pragma once

#include "engine/draw/Sprite.h"

// Snow on what is green in a picture: lawns and trees turn white, roads, water and buildings stay.
struct SnowCover {
    static void layOn(engine::Sprite& ground);
};
