/*
 * Paints a mask and then a picture into an off-screen texture, so that the picture keeps only what
 * the mask's alpha lets through, and returns the result as a sprite.
 */
#include "decor/MaskSprite.h"

#include "engine/draw/RenderTexture.h"
#include "engine/draw/SpriteFrameCache.h"

using namespace engine;

namespace {

constexpr BlendFunction replaceAll { 1, 0 }; // GL_ONE, GL_ZERO: the new colour replaces the old one
constexpr BlendFunction multiplyByAlphaBelow { 0x0304, 0 }; // GL_DST_ALPHA, GL_ZERO: paints only where the mask below is opaque

} // namespace

Ref<Sprite> MaskSprite::createMaskedSprite(const std::string& pictureName, const std::string& maskName)
{
    const SpriteFrameCache& frames = SpriteFrameCache::instance();
    if (!frames.find(pictureName) || !frames.find(maskName))
        return nullptr;
    auto picture = Sprite::createWithSpriteFrameName(pictureName);
    auto mask = Sprite::createWithSpriteFrameName(maskName);
    Size size = picture->getContentSize();
    // Stretches each direction separately: a mask of 50 by 100 for a picture of 100 by 100 gets
    // the factors 2 and 1.
    mask->setScale(size.width / mask->getContentSize().width, size.height / mask->getContentSize().height);
    mask->setBlendFunction(replaceAll);
    picture->setBlendFunction(multiplyByAlphaBelow);
    auto canvas = RenderTexture::create(static_cast<int>(size.width), static_cast<int>(size.height));
    // The mask has to come first, since the picture is multiplied by the alpha already on the
    // canvas. In reverse order, the mask would overwrite the picture.
    for (const Ref<Sprite>& layer : { mask, picture }) {
        layer->setPosition(size.width / 2, size.height / 2);
        canvas->paint(layer);
    }
    return canvas->createSprite();
}
