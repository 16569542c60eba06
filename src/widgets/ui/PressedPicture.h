#pragma once

#include "engine/draw/Sprite.h"

// What a button shows under the finger if it has only one picture: the same, but darker.
inline engine::Ref<engine::Sprite> pressedPicture(const std::string& frame)
{
    auto picture = engine::Sprite::createWithSpriteFrameName(frame);
    picture->setColor({ 160, 160, 160 });
    return picture;
}
