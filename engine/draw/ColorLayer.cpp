/*
 * Fills a rectangle with one colour, which is kept as the node's colour and opacity, so that later
 * changes to these show in the next drawing.
 */
#include "engine/draw/ColorLayer.h"

#include "engine/draw/Paint.h"
#include "engine/scene/Director.h"

namespace engine {

Ref<ColorLayer> ColorLayer::create(Color4 color, float width, float height)
{
    return createNode<ColorLayer>(color, Size { width, height });
}

Ref<ColorLayer> ColorLayer::create(Color4 color)
{
    Size visible = Director::instance().getVisibleSize();
    return create(color, visible.width, visible.height);
}

bool ColorLayer::init(Color4 color, Size size)
{
    if (!Layer::init())
        return false;
    setContentSize(size);
    setColor({ color.red, color.green, color.blue });
    setOpacity(color.alpha);
    return true;
}

void ColorLayer::draw(Renderer& renderer, const Transform& toWorld)
{
    Color4 color = paintOf(*this, {});
    // The empty part gives all four corners the same texture coordinates, so a single spot of the
    // texture covers the whole layer.
    if (color.alpha > 0)
        addQuad(renderer, *Texture::white(), {}, toWorld, { {}, getContentSize() }, {}, color);
}

} // namespace engine
