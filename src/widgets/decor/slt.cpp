/*
 * Builds a text outline by painting tinted copies of a label's texture in a ring into an
 * off-screen picture, which the combined node draws beneath the label because it is added first.
 */
#include "decor/slt.h"

#include "engine/draw/RenderTexture.h"

using namespace engine;

Ref<Sprite> slt::createStroke(const Ref<Label>& label, float width, Color3 color)
{
    const Size size = label->getContentSize();
    // The margin on each side holds the shifted copies: a label of 100 by 20 with width 3 needs
    // 106 by 26.
    auto picture = RenderTexture::create(static_cast<int>(size.width + 2 * width), static_cast<int>(size.height + 2 * width));

    // Paints the label twelve times, on a circle around its own place.
    auto brush = Sprite::createWithTexture(label->getTexture(), label->getTextureRect());
    brush->setColor(color);
    const Point centre { size.width / 2 + width, size.height / 2 + width };
    for (int degrees = 0; degrees < 360; degrees += 30) {
        float angle = toRadians(static_cast<float>(degrees));
        brush->setPosition(centre + Point { std::sin(angle), std::cos(angle) } * width);
        picture->paint(brush);
    }

    auto outline = picture->createSprite();
    // Takes the label's middle through its transform, so that the label's anchor point doesn't
    // matter.
    outline->setPosition(label->getNodeToParentTransform().apply(Point { size.width / 2, size.height / 2 }));
    return outline;
}

Ref<Node> slt::createStrokeLabelTTF(const Ref<Label>& label, float width, Color3 color)
{
    auto node = Node::create();
    node->setContentSize(label->getContentSize().width + width, label->getContentSize().height + width);
    node->addChild(createStroke(label, width, color));
    node->addChild(label);
    return node;
}
