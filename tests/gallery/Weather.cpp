/*
 * Shows rain (kind 1) or snow (kind 2) over a sea, adding the weather sheet before the effect is
 * started on the stage.
 */
#include "gallery/GamePage.h"

#include "engine/draw/SpriteFrameCache.h"
#include "scene/port/MyAnimManager.h"

using namespace engine;

namespace {

void showWeather(Layer& stage, int kind)
{
    SpriteFrameCache::instance().addSheet("WeatherEffect.plist");
    addSea(stage);
    MyAnimManager::sharedAnimManager()->addWeatherEffect(kind, &stage, 3, { &stage, true });
}

Page rain("Rain", [](Layer& stage) { showWeather(stage, 1); });
Page snow("Snow", [](Layer& stage) { showWeather(stage, 2); });

} // namespace
