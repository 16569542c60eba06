#pragma once

#include "engine/draw/Texture.h"

#include <string>

class TextureKit {
public:
    // A grey copy of a picture file; null, and a log line, where it can't be read. For single pictures: it takes the
    // processor a moment.
    static engine::Ref<engine::Texture> createGrayTexture(const std::string& path);
};
