#pragma once

#include "engine/draw/Sprite.h"

class MaskSprite {
public:
    // The first frame, cut to the shape of the second, which is stretched over it. Null where a frame is missing.
    static engine::Ref<engine::Sprite> createMaskedSprite(const std::string& picture, const std::string& mask);
};
