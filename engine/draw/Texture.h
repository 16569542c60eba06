#pragma once

#include "engine/base/Geometry.h"
#include "engine/base/Object.h"
#include "engine/draw/Image.h"

namespace engine {

enum class PixelFormat { Rgba8888, Rgba4444, Rgb5a1, Rgb565 };

// A picture that the graphics card can draw from. It may be made on any thread; the card gets it when
// it is first drawn.
class Texture : public Object {
public:
    explicit Texture(Image image);
    // An empty texture to draw into.
    Texture(int width, int height);
    ~Texture() override;

    // One white pixel, for what is drawn in a plain colour.
    static const Ref<Texture>& white();

    // The format of textures that are made from now on.
    static PixelFormat getDefaultFormat();
    static void setDefaultFormat(PixelFormat format);

    // In points. A sharper texture has more than one pixel a point.
    Size getSize() const { return { static_cast<float>(m_width) / m_pixelsPerPoint, static_cast<float>(m_height) / m_pixelsPerPoint }; }
    void setPixelsPerPoint(float pixels) { m_pixelsPerPoint = pixels; }
    int getWidth() const { return m_width; }
    int getHeight() const { return m_height; }

    void setRepeating(bool repeating);
    void setSmooth(bool smooth);

    // The OpenGL name. Needs a context.
    unsigned getName();

private:
    void upload();
    void applyParameters();

    int m_width;
    int m_height;
    Image m_image; // until the card has it
    PixelFormat m_format;
    unsigned m_name = 0;
    float m_pixelsPerPoint = 1;
    bool m_repeating = false;
    bool m_smooth = true;
};

} // namespace engine
