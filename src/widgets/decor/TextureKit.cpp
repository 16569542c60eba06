/*
 * Decodes a picture file, replaces the colours of each pixel by one weighted brightness and makes
 * a texture of the result.
 */
#include "decor/TextureKit.h"

#include "engine/file/Files.h"

using namespace engine;

Ref<Texture> TextureKit::createGrayTexture(const std::string& path)
{
    std::optional<std::string> content = Files::instance().read(path);
    std::optional<Image> image = content ? Image::decode(*content, path) : std::nullopt;
    if (!image)
        return nullptr;
    for (std::size_t i = 0; i + 3 < image->pixels.size(); i += 4) {
        std::uint8_t* pixel = &image->pixels[i];
        // The weights add up to 1, so the result fits a byte: 200, 100, 50 give 20 + 60 + 15 = 95.
        // The fourth byte stays unchanged.
        auto grey = static_cast<std::uint8_t>(0.3 * pixel[2] + 0.6 * pixel[1] + 0.1 * pixel[0]);
        pixel[0] = pixel[1] = pixel[2] = grey;
    }
    return make<Texture>(std::move(*image));
}
