#include "engine/draw/Image.h"

#include "engine/base/Log.h"

#include <SDL_image.h>

#include <algorithm>
#include <cstring>
#include <memory>

namespace engine {

namespace {

// Reads zeros after the end. The PNG reader doesn't notice that a file is cut short, and would read its last
// bytes again and again.
std::size_t readPadded(SDL_RWops* source, void* target, std::size_t size, std::size_t count)
{
    auto& memory = source->hidden.mem;
    std::size_t wanted = size * count;
    std::size_t there = std::min<std::size_t>(wanted, memory.stop - memory.here);
    std::memcpy(target, memory.here, there);
    std::memset(static_cast<char*>(target) + there, 0, wanted - there);
    memory.here += there;
    return there / std::max<std::size_t>(size, 1);
}

} // namespace

std::optional<Image> Image::decode(std::string_view content, const std::string& name)
{
    using Surface = std::unique_ptr<SDL_Surface, decltype(&SDL_FreeSurface)>;
    SDL_RWops* source = SDL_RWFromConstMem(content.data(), static_cast<int>(content.size()));
    if (source)
        source->read = readPadded;
    Surface loaded(IMG_Load_RW(source, 1), SDL_FreeSurface);
    if (!loaded) {
        logError("%s is no picture that can be read: %s", name.c_str(), IMG_GetError());
        return {};
    }
    Surface rgba(SDL_ConvertSurfaceFormat(loaded.get(), SDL_PIXELFORMAT_RGBA32, 0), SDL_FreeSurface);
    if (!rgba) {
        logError("%s can't be converted: %s", name.c_str(), SDL_GetError());
        return {};
    }
    const auto* first = static_cast<const std::uint8_t*>(rgba->pixels);
    Image image { rgba->w, rgba->h, { first, first + static_cast<std::size_t>(rgba->h) * rgba->pitch } }; // no row is padded
    for (std::size_t i = 0; i < image.pixels.size(); i += 4) {
        unsigned alpha = image.pixels[i + 3];
        if (alpha == 255)
            continue;
        for (std::size_t channel = i; channel < i + 3; ++channel)
            image.pixels[channel] = image.pixels[channel] * alpha / 255;
    }
    return image;
}

bool Image::save(const std::string& path) const
{
    auto* data = const_cast<std::uint8_t*>(pixels.data());
    std::unique_ptr<SDL_Surface, decltype(&SDL_FreeSurface)> surface(
        SDL_CreateRGBSurfaceWithFormatFrom(data, width, height, 32, width * 4, SDL_PIXELFORMAT_RGBA32), SDL_FreeSurface);
    if (surface && IMG_SavePNG(surface.get(), path.c_str()) == 0)
        return true;
    logError("%s can't be written: %s", path.c_str(), SDL_GetError());
    return false;
}

Image Image::filled(int width, int height, std::uint8_t red, std::uint8_t green, std::uint8_t blue, std::uint8_t alpha)
{
    Image image { width, height, {} };
    for (int i = 0; i < width * height; ++i)
        image.pixels.insert(image.pixels.end(), { red, green, blue, alpha });
    return image;
}

} // namespace engine
