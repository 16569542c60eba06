#pragma once

#include "engine/draw/SpriteFrameCache.h"

#include <string>

// A button whose picture is missing would have no size, so nobody could tap it: it shows the usual picture.
inline std::string pictureOr(const std::string& picture, const char* usual)
{
    return engine::SpriteFrameCache::instance().find(picture) ? picture : usual;
}
