#pragma once

#include "engine/draw/Sprite.h"

// What a button shows under the finger if it has only one picture: the same, but darker. The light is 255 for a picture as it is.
inline engine::Ref<engine::Sprite> pressedPicture(const std::string& frame, std::uint8_t light = 160)
{
    auto picture = engine::Sprite::createWithSpriteFrameName(frame);
    picture->setColor({ light, light, light });
    return picture;
}
