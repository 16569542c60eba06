#pragma once

#include "engine/draw/Sprite.h"

class MaskSprite {
public:
    // Cuts the frame "picture" to the shape of the frame "mask", which is stretched to its size. Returns null if a
    // frame is missing.
    static engine::Ref<engine::Sprite> createMaskedSprite(const std::string& picture, const std::string& mask);
};
