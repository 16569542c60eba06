/*
 * Draws a text's picture from a shared page if it can, and as a usual texture otherwise. draw()
 * first fits an unturned, unscaled sprite to the screen's pixels, then asks the texture for its
 * spot, which puts the picture on a page if it has none yet. Without a spot, Sprite draws it with
 * the same fitted transform.
 */
#include "engine/text/TextSprite.h"

#include "engine/scene/Director.h"
#include "engine/text/TextTexture.h"

namespace engine {

Ref<TextSprite> TextSprite::createWithTexture(const Ref<Texture>& texture)
{
    auto sprite = make<TextSprite>();
    sprite->initWithTexture(texture, { {}, texture ? texture->getSize() : Size {} });
    return sprite;
}

void TextSprite::draw(Renderer& renderer, const Transform& toWorld)
{
    if (getDisplayedOpacity() == 0 || !getTexture())
        return;
    Transform place = toWorld;
    if (place.a == 1 && place.b == 0 && place.c == 0 && place.d == 1) {
        const Texture& texture = *getTexture();
        const float scaleX = Director::instance().getViewScaleX();
        const float scaleY = Director::instance().getViewScaleY();
        // With two pixels a point, 10.3 becomes 20.6 pixels, then 21, then 10.5 points.
        place.tx = std::round(place.tx * scaleX) / scaleX;
        place.ty = std::round(place.ty * scaleY) / scaleY;
        // At a scale of 1.5, a text 33 points wide has 50 pixels, not 49.5; the factor 50 / 33 /
        // 1.5 makes it cover all 50.
        place.a = static_cast<float>(texture.getWidth()) / texture.getSize().width / scaleX;
        place.d = static_cast<float>(texture.getHeight()) / texture.getSize().height / scaleY;
    }
    const TextPage::Spot* spot = nullptr;
    const Rect whole { {}, getTexture()->getSize() };
    const Rect& shown = getTextureRect();
    // On a page, a rectangle that reaches beyond the picture would show its neighbours.
    const bool isInside = shown.right() <= whole.right() && shown.top() <= whole.top() && shown.left() >= 0 && shown.bottom() >= 0;
    if (auto* text = as<TextTexture>(getTexture()); text && isInside && getShaderProgram() == ShaderProgram::plain())
        spot = text->getSpot();
    if (!spot)
        return Sprite::draw(renderer, place);
    const Rect& area = spot->getArea();
    Vertex* out = renderer.addQuads(1, spot->getTexture(), getBlendFunction(), *getShaderProgram());
    for (const Vertex& corner : getQuad()) {
        Point point = place.apply(Point { corner.x, corner.y });
        *out++
            = { point.x, point.y, 0, corner.color, area.left() + corner.u * area.size.width, area.bottom() + corner.v * area.size.height };
    }
}

} // namespace engine
