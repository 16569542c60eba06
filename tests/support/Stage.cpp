/*
 * Gives each test a hidden 640 x 960 window with a new scene and drives the director by hand. Time
 * moves in steps of a sixtieth of a second, touches go straight to the dispatcher, and colours are
 * read from the current picture.
 */
#include "support/Stage.h"

#include "support/Picture.h"

#include <cmath>

using namespace engine;

Stage::Stage()
{
    openHiddenWindow({ 640, 960 });
    director.setDesignSize({ 640, 960 });
    director.startAnimation();
    scene = Scene::create();
    director.replaceScene(scene);
    director.step(0);
}

Stage::~Stage()
{
    scene = nullptr;
    director.end();
}

void Stage::pass(float seconds)
{
    // Rounds to whole frames: 0.1 seconds are 6 steps, and less than half a frame is none.
    for (int frame = 0; frame < std::lround(seconds * 60); ++frame)
        director.step(1.f / 60);
}

void Stage::tap(Point place)
{
    director.getTouchDispatcher().began(0, place);
    director.getTouchDispatcher().ended(0, place);
}

void Stage::drag(Point from, Point to, int steps)
{
    director.getTouchDispatcher().began(0, from);
    for (int step = 1; step <= steps; ++step)
        director.getTouchDispatcher().moved(0, from + (to - from) * (static_cast<float>(step) / static_cast<float>(steps)));
    director.getTouchDispatcher().ended(0, to);
}

Color4 Stage::colorAt(Point place)
{
    m_picture = currentPicture();
    Size design = director.getDesignSize();
    int x = static_cast<int>(place.x * m_picture.width / design.width);
    // Points count from the bottom, picture rows from the top: y 0 is the last row.
    int y = m_picture.height - 1 - static_cast<int>(place.y * m_picture.height / design.height);
    const std::uint8_t* pixel = &m_picture.pixels[(static_cast<std::size_t>(y) * m_picture.width + x) * 4];
    return { pixel[0], pixel[1], pixel[2], pixel[3] };
}
