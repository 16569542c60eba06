/*
 * Turns the bytes of picture files into RGBA pixels and writes such pixels back as PNG. Decoding
 * looks at the first bytes to choose between libpng and SDL_image; both ways yield plain RGBA, and
 * one shared step then multiplies the colour by alpha. Failures are logged and reach the caller as
 * an empty optional or false.
 */
#include "engine/draw/Image.h"

#include "engine/base/Log.h"

#include <SDL_image.h>
#include <png.h>

#include <algorithm>
#include <memory>

namespace engine {

namespace {

constexpr unsigned largestSide = 16384; // pixels; graphics cards take no larger textures

// If the file is cut short, the picture has the rows that are there.
std::optional<Image> decodePng(std::string_view content, const std::string& name)
{
    png_image png {};
    png.version = PNG_IMAGE_VERSION;
    // This reads only the header, so a picture that is too large is turned down before memory is
    // taken for its pixels.
    if (!png_image_begin_read_from_memory(&png, content.data(), content.size()) || std::max(png.width, png.height) > largestSide) {
        logError("%s is no picture that can be read: %s", name.c_str(), *png.message ? png.message : "it is too large");
        png_image_free(&png);
        return {};
    }
    // The format must be set before PNG_IMAGE_SIZE, which works out the bytes needed from it.
    png.format = PNG_FORMAT_RGBA;
    // The vector starts out as zeros, so rows that can't be read later stay fully transparent.
    Image image { static_cast<int>(png.width), static_cast<int>(png.height), std::vector<std::uint8_t>(PNG_IMAGE_SIZE(png)) };
    // A failure here is only logged, and the picture is still returned.
    if (!png_image_finish_read(&png, nullptr, image.pixels.data(), 0, nullptr))
        logError("%s is damaged: %s", name.c_str(), png.message);
    return image;
}

std::optional<Image> decodeOther(std::string_view content, const std::string& name)
{
    using Surface = std::unique_ptr<SDL_Surface, decltype(&SDL_FreeSurface)>;
    // The 1 makes SDL_image close the stream itself, also when loading fails.
    Surface loaded(IMG_Load_RW(SDL_RWFromConstMem(content.data(), static_cast<int>(content.size())), 1), SDL_FreeSurface);
    if (!loaded) {
        logError("%s is no picture that can be read: %s", name.c_str(), IMG_GetError());
        return {};
    }
    // RGBA32 means the byte order red, green, blue, alpha on every processor, which is the order
    // Image uses.
    Surface rgba(SDL_ConvertSurfaceFormat(loaded.get(), SDL_PIXELFORMAT_RGBA32, 0), SDL_FreeSurface);
    if (!rgba) {
        logError("%s can't be converted: %s", name.c_str(), SDL_GetError());
        return {};
    }
    const auto* first = static_cast<const std::uint8_t*>(rgba->pixels);
    // SDL adds no padding to rows of this format, so the pixels follow each other as in an Image.
    return Image { rgba->w, rgba->h, { first, first + static_cast<std::size_t>(rgba->h) * rgba->pitch } };
}

} // namespace

std::optional<Image> Image::decode(std::string_view content, const std::string& name)
{
    std::optional<Image> image = content.starts_with("\x89PNG") ? decodePng(content, name) : decodeOther(content, name);
    if (!image)
        return {};
    // Multiplies colour by alpha, rounding down: 200 at alpha 128 becomes 25600 / 255 = 100.
    // Opaque pixels would stay the same and are skipped.
    for (std::size_t i = 0; i < image->pixels.size(); i += 4) {
        unsigned alpha = image->pixels[i + 3];
        if (alpha == 255)
            continue;
        for (std::size_t channel = i; channel < i + 3; ++channel)
            image->pixels[channel] = image->pixels[channel] * alpha / 255;
    }
    return image;
}

bool Image::save(const std::string& path) const
{
    auto* data = const_cast<std::uint8_t*>(pixels.data());
    // The surface only borrows the pixels: freeing it leaves them alone, and they must outlive it.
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
