/*
 * Puts a country's flag into a sprite and scales it to the wanted width, whatever size the picture
 * has.
 */
#include "scene/crossserver/Flag.h"

#include "engine/draw/Sprite.h"
#include "game/core/Global.h"

#include <algorithm>

void showFlag(engine::Sprite& sprite, const std::string& country, float width)
{
    sprite.setVisible(!country.empty());
    if (country.empty())
        return;
    sprite.setSpriteFrame(Global::getFlg(country));
    // A picture 60 wide gets the scale 0.5 for a width of 30. The lower bound of 1 prevents a
    // division by zero.
    sprite.setScale(width / std::max(sprite.getContentSize().width, 1.f));
}
