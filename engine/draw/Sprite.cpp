/*
 * Keeps a rectangle of a texture as a ready quad in the node's own space and hands it to the
 * renderer, moved to world space. The ways to create a sprite lead to initWithTexture, which sets
 * anchor, texture and rectangle. Changes to texture, rectangle or flipping rebuild the quad in
 * updateQuad, which ends with displayedColorChanged to fill in the colours. So draw only has to
 * transform four corners.
 */
#include "engine/draw/Sprite.h"

#include "engine/draw/Paint.h"
#include "engine/draw/SpriteFrameCache.h"
#include "engine/draw/TextureCache.h"

namespace engine {

Ref<Sprite> Sprite::create() { return createNode<Sprite>(); }

Ref<Sprite> Sprite::create(const std::string& file)
{
    auto sprite = make<Sprite>();
    sprite->initWithFile(file);
    return sprite;
}

Ref<Sprite> Sprite::createWithTexture(const Ref<Texture>& texture)
{
    // The rectangle covers the whole texture; without a texture it is empty.
    return createWithTexture(texture, { {}, texture ? texture->getSize() : Size {} });
}

Ref<Sprite> Sprite::createWithTexture(const Ref<Texture>& texture, const Rect& rect)
{
    auto sprite = make<Sprite>();
    sprite->initWithTexture(texture, rect);
    return sprite;
}

Ref<Sprite> Sprite::createWithSpriteFrame(const Ref<SpriteFrame>& frame)
{
    auto sprite = make<Sprite>();
    sprite->initWithSpriteFrame(frame);
    return sprite;
}

Ref<Sprite> Sprite::createWithSpriteFrameName(const std::string& name)
{
    auto sprite = make<Sprite>();
    sprite->initWithSpriteFrameName(name);
    return sprite;
}

bool Sprite::init() { return initWithTexture(nullptr, {}); }

bool Sprite::initWithTexture(const Ref<Texture>& texture, const Rect& rect)
{
    setAnchorPoint(0.5f, 0.5f);
    m_texture = texture;
    setTextureRect(rect);
    return true;
}

bool Sprite::initWithFile(const std::string& file)
{
    Ref<Texture> texture = TextureCache::instance().add(file);
    return initWithTexture(texture, { {}, texture ? texture->getSize() : Size {} });
}

bool Sprite::initWithSpriteFrame(const Ref<SpriteFrame>& frame)
{
    // A null frame gives an empty sprite that draws nothing, unlike in setSpriteFrame, where it
    // leaves the picture as it was.
    return initWithTexture(frame ? frame->getTexture() : nullptr, frame ? frame->getRect() : Rect {});
}

bool Sprite::initWithSpriteFrameName(const std::string& name) { return initWithSpriteFrame(SpriteFrameCache::instance().get(name)); }

// Rectangle and content size stay as they are. Only the texture coordinates change, since they are
// shares of the new texture's size.
void Sprite::setTexture(const Ref<Texture>& texture)
{
    m_texture = texture;
    updateQuad();
}

void Sprite::setTextureRect(const Rect& rect)
{
    getTexture(); // makes a text's picture now, since a later one would replace the rectangle
    m_rect = rect;
    setContentSize(rect.size);
    updateQuad();
}

void Sprite::setSpriteFrame(const Ref<SpriteFrame>& frame)
{
    if (!frame)
        return;
    m_texture = frame->getTexture();
    setTextureRect(frame->getRect());
}

void Sprite::setSpriteFrame(const std::string& name) { setSpriteFrame(SpriteFrameCache::instance().get(name)); }

// getTexture() is called before m_texture is read, because it may first have to make the picture.
Ref<SpriteFrame> Sprite::getSpriteFrame() const { return getTexture() ? make<SpriteFrame>(m_texture, m_rect) : nullptr; }

void Sprite::setFlippedX(bool flipped)
{
    m_flippedX = flipped;
    updateQuad();
}

void Sprite::setFlippedY(bool flipped)
{
    m_flippedY = flipped;
    updateQuad();
}

void Sprite::setBlendFunction(BlendFunction blend)
{
    m_blend = blend;
    // The vertex colours depend on the blend function too, so they have to be worked out again.
    displayedColorChanged();
}

void Sprite::displayedColorChanged()
{
    Color4 color = paintOf(*this, m_blend);
    for (Vertex& vertex : m_quad)
        vertex.color = color;
}

void Sprite::updateQuad()
{
    float width = m_rect.size.width;
    float height = m_rect.size.height;
    // Without a texture, a size of 1 by 1 avoids dividing by zero; draw leaves such a sprite out
    // anyway.
    Size whole = m_texture ? m_texture->getSize() : Size { 1, 1 };
    // Texture coordinates are shares of the whole: a rectangle at (10, 20) of 30 by 40 in a
    // texture of 100 by 100 runs from 0.1 to 0.4 across and from 0.2 to 0.6 down.
    float left = m_rect.origin.x / whole.width;
    float right = (m_rect.origin.x + width) / whole.width;
    float top = m_rect.origin.y / whole.height;
    float bottom = (m_rect.origin.y + height) / whole.height;
    // Flipping swaps only texture coordinates, so the corners keep their places and their order.
    if (m_flippedX)
        std::swap(left, right);
    if (m_flippedY)
        std::swap(top, bottom);
    const float x[] = { 0, width, 0, width };
    const float y[] = { 0, 0, height, height };
    const float u[] = { left, right, left, right };
    // Textures count v from their top row, while y grows upwards, so the lower corners get the
    // larger v.
    const float v[] = { bottom, bottom, top, top };
    for (int corner = 0; corner < 4; ++corner) {
        m_quad[corner].x = x[corner];
        m_quad[corner].y = y[corner];
        m_quad[corner].u = u[corner];
        m_quad[corner].v = v[corner];
    }
    displayedColorChanged();
}

void Sprite::draw(Renderer& renderer, const Transform& t)
{
    if (!m_texture || getDisplayedOpacity() == 0)
        return;
    Vertex* out = renderer.addQuads(1, *m_texture, m_blend, *m_program);
    // Each corner is the first one plus whole sides, which saves half of the multiplications.
    const float sideX = m_quad[3].x;
    // The upper right corner holds width and height, because updateQuad puts the lower left one at
    // (0, 0). The steps below rely on that.
    const float sideY = m_quad[3].y;
    const float stepX[] = { 0, t.a * sideX, t.c * sideY, t.a * sideX + t.c * sideY };
    const float stepY[] = { 0, t.b * sideX, t.d * sideY, t.b * sideX + t.d * sideY };
    for (int corner = 0; corner < 4; ++corner) {
        // Copies colour, z and texture coordinates too; x and y are then replaced by the world
        // position.
        out[corner] = m_quad[corner];
        out[corner].x = t.tx + stepX[corner];
        out[corner].y = t.ty + stepY[corner];
    }
}

} // namespace engine
