/*
 * Holds a picture's pixels in memory until getName is first called, which makes the OpenGL
 * texture, sends the pixels in the chosen format and drops them. The constructors make no OpenGL
 * calls, which is why they can run without a context. m_name stays 0 until the upload;
 * setRepeating and the destructor go by this to tell whether the card has anything to change or
 * give back.
 */
#include "engine/draw/Texture.h"

#include "engine/draw/Renderer.h"
#include "engine/scene/Director.h"

#include <GLES2/gl2.h>

#include <atomic>

namespace engine {

namespace {

// Atomic, since the constructor's default argument reads it on whichever thread makes the texture.
std::atomic<PixelFormat> defaultFormat { PixelFormat::Rgba8888 };

struct PackedFormat {
    GLenum format;
    GLenum type;
    // Takes four bytes, red first, and keeps the upper bits of each. In 5-6-5, the bytes 255, 128,
    // 0 become 31 << 11 | 32 << 5 | 0, that is 0xFC00.
    std::uint16_t (*pack)(const std::uint8_t* rgba);
};

// How pixels are packed for each PixelFormat but the first, in the order of the enumeration.
constexpr PackedFormat packedFormats[] = {
    { GL_RGBA, GL_UNSIGNED_SHORT_4_4_4_4,
        [](const std::uint8_t* p) -> std::uint16_t { return (p[0] >> 4) << 12 | (p[1] >> 4) << 8 | (p[2] >> 4) << 4 | p[3] >> 4; } },
    { GL_RGBA, GL_UNSIGNED_SHORT_5_5_5_1,
        [](const std::uint8_t* p) -> std::uint16_t { return (p[0] >> 3) << 11 | (p[1] >> 3) << 6 | (p[2] >> 3) << 1 | p[3] >> 7; } },
    { GL_RGB, GL_UNSIGNED_SHORT_5_6_5,
        [](const std::uint8_t* p) -> std::uint16_t { return (p[0] >> 3) << 11 | (p[1] >> 2) << 5 | p[2] >> 3; } },
};

} // namespace

// Members are set in the order of their declaration, so width and height are read before the image
// is moved away.
Texture::Texture(Image image, Size points, PixelFormat format)
    : m_width(image.width)
    , m_height(image.height)
    , m_size(points != Size {} ? points : Size { static_cast<float>(m_width), static_cast<float>(m_height) })
    , m_image(std::move(image))
    , m_format(format)
{
}

Texture::Texture(int width, int height)
    : m_width(width)
    , m_height(height)
    , m_size { static_cast<float>(width), static_cast<float>(height) }
    , m_format(PixelFormat::Rgba8888)
{
}

Texture::~Texture()
{
    if (m_name)
        Director::instance().getRenderer().forgetTexture(m_name);
}

const Ref<Texture>& Texture::white()
{
    static auto* texture = new Ref<Texture>(make<Texture>(Image::filled(1, 1, 255, 255, 255, 255)));
    return *texture;
}

PixelFormat Texture::getDefaultFormat() { return defaultFormat; }
void Texture::setDefaultFormat(PixelFormat format) { defaultFormat = format; }

void Texture::setRepeating(bool repeating)
{
    m_repeating = repeating;
    // Before the upload it is enough to keep the flag, since upload applies it.
    if (m_name)
        applyParameters();
}

unsigned Texture::getName()
{
    if (!m_name)
        upload();
    return m_name;
}

void Texture::replace(int x, int y, const Image& part)
{
    // getName uploads first if need be: glTexSubImage2D can only change storage that exists.
    Director::instance().getRenderer().bindTexture(getName());
    glPixelStorei(GL_UNPACK_ALIGNMENT, 4);
    glTexSubImage2D(GL_TEXTURE_2D, 0, x, y, part.width, part.height, GL_RGBA, GL_UNSIGNED_BYTE, part.pixels.data());
}

void Texture::applyParameters()
{
    Director::instance().getRenderer().bindTexture(m_name);
    GLint wrap = m_repeating ? GL_REPEAT : GL_CLAMP_TO_EDGE;
    // No mipmaps are made, and with OpenGL's default filter the texture would count as incomplete
    // without them.
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, GL_LINEAR);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, wrap);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, wrap);
}

void Texture::upload()
{
    glGenTextures(1, &m_name);
    applyParameters();
    if (m_format == PixelFormat::Rgba8888 || m_image.pixels.empty()) {
        glPixelStorei(GL_UNPACK_ALIGNMENT, 4);
        glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA, m_width, m_height, 0, GL_RGBA, GL_UNSIGNED_BYTE,
            m_image.pixels.empty() ? nullptr : m_image.pixels.data());
    } else {
        // The table leaves out Rgba8888, hence the 1: Rgb565 has the value 3 and takes entry 2.
        const PackedFormat& packed = packedFormats[static_cast<int>(m_format) - 1];
        std::vector<std::uint16_t> pixels(m_image.pixels.size() / 4);
        for (std::size_t i = 0; i < pixels.size(); ++i)
            pixels[i] = packed.pack(&m_image.pixels[i * 4]);
        // Rows of 16-bit pixels aren't padded here. With an alignment of 4, a row of 3 pixels
        // would be read as 8 bytes instead of 6, and the picture would slant.
        glPixelStorei(GL_UNPACK_ALIGNMENT, 2);
        glTexImage2D(GL_TEXTURE_2D, 0, packed.format, m_width, m_height, 0, packed.format, packed.type, pixels.data());
    }
    m_image = {};
}

} // namespace engine
