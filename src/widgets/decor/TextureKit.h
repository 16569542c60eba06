#pragma once

#include "engine/draw/Texture.h"

#include <string>

class TextureKit {
public:
    // Returns a grey copy of a picture file. If the file can't be read, returns null and writes a log line. Too slow
    // for many pictures at once.
    static engine::Ref<engine::Texture> createGrayTexture(const std::string& path);
};
