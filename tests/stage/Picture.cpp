/*
 * Draws what the director shows in a window without a display and copies the pixels into an image
 * for a test. openHiddenWindow() has to come first, because reading pixels needs a GL context.
 */
#include "stage/Picture.h"

#include "engine/host/Window.h"
#include "engine/scene/Director.h"

#include <GLES2/gl2.h>

#include <filesystem>

using namespace engine;

host::Window& openHiddenWindow(Size pixels)
{
    // The 0 keeps a driver that the environment already names.
    setenv("SDL_VIDEODRIVER", "offscreen", 0);
    // Opened once; later calls change only the frame size.
    static host::Window* window = host::Window::open("test", pixels).release();
    if (!window)
        throw std::runtime_error("there is nothing to draw on");
    Director::instance().setFrameSize(pixels);
    return *window;
}

Image currentPicture()
{
    Director::instance().draw();
    Size size = Director::instance().getFrameSize();
    Image image { static_cast<int>(size.width), static_cast<int>(size.height), {} };
    std::vector<std::uint8_t> rows(static_cast<std::size_t>(image.width) * image.height * 4);
    glReadPixels(0, 0, image.width, image.height, GL_RGBA, GL_UNSIGNED_BYTE, rows.data());
    // OpenGL delivers the bottom row first, so the rows are appended in reverse.
    for (int y = image.height - 1; y >= 0; --y)
        image.pixels.insert(image.pixels.end(), rows.begin() + y * image.width * 4, rows.begin() + (y + 1) * image.width * 4);
    return image;
}

void savePicture(const Image& image, const std::string& path)
{
    if (std::filesystem::path folder = std::filesystem::path(path).parent_path(); !folder.empty())
        std::filesystem::create_directories(folder);
    image.save(path);
}
