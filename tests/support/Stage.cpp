#include "support/Stage.h"

#include <GLES2/gl2.h>
#include <SDL_image.h>

#include <cmath>
#include <filesystem>

using namespace engine;

Stage::Stage()
{
    // One window for all tests of the program: opening it takes longer than most of them. It is never
    // closed, since the leak checker can't tell what an unloaded driver has left behind.
    static host::Window* window = host::Window::open("test", { 640, 960 }).release();
    if (!window)
        throw std::runtime_error("there is nothing to draw on");
    director.setFrameSize({ 640, 960 });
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

Image Stage::picture()
{
    director.draw();
    Size size = director.getFrameSize();
    Image image { static_cast<int>(size.width), static_cast<int>(size.height), {} };
    std::vector<std::uint8_t> rows(static_cast<std::size_t>(image.width) * image.height * 4);
    glReadPixels(0, 0, image.width, image.height, GL_RGBA, GL_UNSIGNED_BYTE, rows.data());
    for (int y = image.height - 1; y >= 0; --y)
        image.pixels.insert(image.pixels.end(), rows.begin() + y * image.width * 4, rows.begin() + (y + 1) * image.width * 4);
    return image;
}

Color4 Stage::colorAt(Point place)
{
    m_picture = picture();
    Size design = director.getDesignSize();
    int x = static_cast<int>(place.x * m_picture.width / design.width);
    int y = m_picture.height - 1 - static_cast<int>(place.y * m_picture.height / design.height);
    const std::uint8_t* pixel = &m_picture.pixels[(static_cast<std::size_t>(y) * m_picture.width + x) * 4];
    return { pixel[0], pixel[1], pixel[2], pixel[3] };
}

void savePicture(const Image& image, const std::string& name)
{
    std::filesystem::create_directories("build/pictures");
    auto* surface = SDL_CreateRGBSurfaceWithFormatFrom(
        const_cast<std::uint8_t*>(image.pixels.data()), image.width, image.height, 32, image.width * 4, SDL_PIXELFORMAT_RGBA32);
    IMG_SavePNG(surface, ("build/pictures/" + name + ".png").c_str());
    SDL_FreeSurface(surface);
}
