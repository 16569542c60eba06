#pragma once

#include "decor/CCActionLight.h"
#include "engine/action/Actions.h"
#include "engine/draw/Sprite.h"

// Lets the light behind a picture pulse down to a brightness in percent. It is added to what lies below it, so that it fades
// instead of turning black.
inline void pulseLight(engine::Sprite& light, int least)
{
    light.setBlendFunction({ 1, 1 }); // GL_ONE, GL_ONE
    light.runAction(
        engine::repeatForever(engine::sequence(CCActionLight::create(0.5f, 100, least), CCActionLight::create(0.5f, least, 100))));
}
