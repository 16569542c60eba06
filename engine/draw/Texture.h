#pragma once

#include "engine/base/Geometry.h"
#include "engine/base/Object.h"
#include "engine/draw/Image.h"

namespace engine {

enum class PixelFormat { Rgba8888, Rgba4444, Rgb5a1, Rgb565 };

// A picture that the graphics card draws from. A texture may be made on any thread; its pixels go to the card when it
// is first drawn.
class Texture : public Object {
public:
    // If no size in points is given, the texture covers as many points as it has pixels.
    explicit Texture(Image image, Size points = {}, PixelFormat format = getDefaultFormat());
    // An empty texture to draw into.
    Texture(int width, int height);
    ~Texture() override;

    // A texture of one white pixel, for nodes that are drawn in a plain colour.
    static const Ref<Texture>& white();

    // The pixel format of textures that are made from an image, unless another one is given.
    static PixelFormat getDefaultFormat();
    static void setDefaultFormat(PixelFormat format);

    // The size in points. For most textures it equals the size in pixels.
    Size getSize() const { return m_size; }
    // Width and height in pixels.
    int getWidth() const { return m_width; }
    int getHeight() const { return m_height; }

    void setRepeating(bool repeating);

    // Replaces a part of the texture's pixels; x and y count from its upper left corner. Needs an OpenGL context.
    void replace(int x, int y, const Image& part);

    // The texture's OpenGL name. Needs an OpenGL context.
    unsigned getName();

protected:
    // The texture's pixels; empty once the graphics card has got them.
    const Image& getImage() const { return m_image; }

private:
    void upload();
    void applyParameters();

    int m_width;
    int m_height;
    Size m_size;
    Image m_image;
    PixelFormat m_format;
    unsigned m_name = 0;
    bool m_repeating = false;
};

} // namespace engine
