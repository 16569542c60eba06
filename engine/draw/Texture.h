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
    // The picture covers as many points as it has pixels, where no other size is given.
    explicit Texture(Image image, Size points = {}, PixelFormat format = getDefaultFormat());
    // An empty texture to draw into.
    Texture(int width, int height);
    ~Texture() override;

    // One white pixel, for what is drawn in a plain colour.
    static const Ref<Texture>& white();

    // The format of textures that are made from now on.
    static PixelFormat getDefaultFormat();
    static void setDefaultFormat(PixelFormat format);

    // In points, which for most pictures are the same as pixels.
    Size getSize() const { return m_size; }
    // In pixels.
    int getWidth() const { return m_width; }
    int getHeight() const { return m_height; }

    void setRepeating(bool repeating);

    // Changes a part, counted from the upper left corner. Needs a context.
    void replace(int x, int y, const Image& part);

    // The OpenGL name. Needs a context.
    unsigned getName();

protected:
    // Empty once the card has it.
    const Image& getImage() const { return m_image; }

private:
    void upload();
    void applyParameters();

    int m_width;
    int m_height;
    Size m_size;
    Image m_image; // until the card has it
    PixelFormat m_format;
    unsigned m_name = 0;
    bool m_repeating = false;
};

} // namespace engine
