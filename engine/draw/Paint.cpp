/*
 * Turns a node's colour and a piece of a texture into the vertices that the renderer draws. Nodes
 * first ask for their paint, then hand it over with a rectangle in their own space, which is
 * transformed to world space here, on the CPU.
 */
#include "engine/draw/Paint.h"

namespace engine {

Color4 paintOf(const Node& node, BlendFunction blend)
{
    Color3 color = node.getDisplayedColor();
    unsigned alpha = node.getDisplayedOpacity();
    // If the blend function multiplies by alpha itself, the colour isn't multiplied here.
    unsigned factor = blend.source == BlendFunction::straight().source ? 255 : alpha;
    // With a factor of 51, a channel of 100 becomes 5100 / 255 = 20; with 255 it stays as it is.
    auto scaled = [factor](std::uint8_t channel) { return static_cast<std::uint8_t>(channel * factor / 255); };
    return { scaled(color.red), scaled(color.green), scaled(color.blue), static_cast<std::uint8_t>(alpha) };
}

void addQuad(Renderer& renderer, Texture& texture, BlendFunction blend, const Transform& toWorld, const Rect& place, const Rect& part,
    Color4 color, ShaderProgram* program)
{
    Size whole = texture.getSize();
    // Both sizes are in points, so the quotients are texture coordinates from 0 to 1.
    float left = part.left() / whole.width;
    float right = part.right() / whole.width;
    float top = part.origin.y / whole.height;
    // Texture coordinates grow downwards, so the part's larger y belongs to the lower edge of
    // place.
    float bottom = (part.origin.y + part.size.height) / whole.height;
    const Vertex corners[]
        = { { place.left(), place.bottom(), 0, color, left, bottom }, { place.right(), place.bottom(), 0, color, right, bottom },
              { place.left(), place.top(), 0, color, left, top }, { place.right(), place.top(), 0, color, right, top } };
    // The renderer returns room for four vertices, filled in the order lower left, lower right,
    // upper left, upper right.
    Vertex* out = renderer.addQuads(1, texture, blend, program ? *program : *ShaderProgram::plain());
    for (const Vertex& corner : corners) {
        Point world = toWorld.apply(Point { corner.x, corner.y });
        *out = corner;
        out->x = world.x;
        out->y = world.y;
        ++out;
    }
}

} // namespace engine
