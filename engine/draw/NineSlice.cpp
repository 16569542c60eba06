/*
 * Draws a picture as a grid of three by three parts, so that its borders keep their size while the
 * middle stretches. The insets are applied once to the picture and once to the node, and each part
 * between the picture's cuts is drawn between the node's matching cuts. Setting a frame also sets
 * the insets, so own insets have to follow it.
 */
#include "engine/draw/NineSlice.h"

#include "engine/draw/Paint.h"
#include "engine/draw/SpriteFrameCache.h"
#include "engine/draw/TextureCache.h"

#include <array>

namespace engine {

namespace {

using Cuts = std::array<float, 4>;

// Where the picture is cut along one axis: at its ends and at the two insets.
Cuts cuts(float length, float first, float last)
{
    // Insets of 30 and 30 cut a length of 100 at 0, 30, 70 and 100. For a length of 40 they shrink
    // in proportion to 20 and 20, giving 0, 20, 20 and 40 with an empty middle.
    float corners = first + last;
    if (corners > length) {
        first *= length / corners;
        // Taken as the rest, so that both insets together fill the length and the two inner cuts
        // coincide.
        last = length - first;
    }
    return { 0, first, length - last, length };
}

} // namespace

Ref<NineSlice> NineSlice::createWithSpriteFrameName(const std::string& name)
{
    return createWithSpriteFrame(SpriteFrameCache::instance().get(name));
}

Ref<NineSlice> NineSlice::createWithSpriteFrameName(const std::string& name, Insets insets)
{
    auto slice = createWithSpriteFrameName(name);
    // Must come after the creation, which has set the insets to thirds.
    slice->setInsets(insets);
    return slice;
}

Ref<NineSlice> NineSlice::createWithSpriteFrame(const Ref<SpriteFrame>& frame) { return createNode<NineSlice>(frame); }

Ref<NineSlice> NineSlice::create(const std::string& file)
{
    Ref<Texture> texture = TextureCache::instance().add(file);
    // If the texture can't be had, the node is made without a frame and draws nothing.
    return createWithSpriteFrame(texture ? make<SpriteFrame>(texture, Rect { {}, texture->getSize() }, file) : nullptr);
}

bool NineSlice::init(const Ref<SpriteFrame>& frame)
{
    setAnchorPoint(0.5f, 0.5f);
    setSpriteFrame(frame);
    if (frame)
        setContentSize(frame->getSize());
    return true;
}

void NineSlice::setSpriteFrame(const Ref<SpriteFrame>& frame)
{
    m_frame = frame;
    Size size = frame ? frame->getSize() : Size {};
    // Replaces insets set earlier, since they belonged to the former picture.
    m_insets = { size.width / 3, size.height / 3, size.width / 3, size.height / 3 };
}

void NineSlice::draw(Renderer& renderer, const Transform& toWorld)
{
    Color4 color = paintOf(*this, {});
    if (!m_frame || color.alpha == 0)
        return;
    const Rect& picture = m_frame->getRect();
    const Size& size = getContentSize();
    // Cuts in the picture and in the node, counted from the upper left corner.
    Cuts fromX = cuts(picture.size.width, m_insets.left, m_insets.right);
    Cuts fromY = cuts(picture.size.height, m_insets.top, m_insets.bottom);
    Cuts toX = cuts(size.width, m_insets.left, m_insets.right);
    Cuts toY = cuts(size.height, m_insets.top, m_insets.bottom);
    for (int row = 0; row < 3; ++row)
        for (int column = 0; column < 3; ++column) {
            Rect part { { picture.left() + fromX[column], picture.origin.y + fromY[row] },
                { fromX[column + 1] - fromX[column], fromY[row + 1] - fromY[row] } };
            // Cuts count downwards but the node's y goes up: in a node 90 high with a first cut at
            // 30, the top row starts at y = 60.
            Rect place { { toX[column], size.height - toY[row + 1] }, { toX[column + 1] - toX[column], toY[row + 1] - toY[row] } };
            if (place.size.width > 0 && place.size.height > 0)
                addQuad(renderer, *m_frame->getTexture(), {}, toWorld, place, part, color);
        }
}

} // namespace engine
