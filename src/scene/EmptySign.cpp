/*
 * Puts a picture and a translated text below it into one node, so that both can be placed
 * together.
 */
#include "scene/EmptySign.h"

#include "engine/draw/Sprite.h"
#include "engine/text/Label.h"
#include "game/core/Global.h"

using namespace engine;

Ref<Node> createEmptySign(const std::string& textKey)
{
    auto node = Node::create();
    auto picture = Sprite::createWithSpriteFrameName("empty_ui_icon.png");
    node->addChild(picture);
    auto label = Label::create(Global::translate(textKey), "Helvetica", 28, { 540, 0 });
    label->setColor({ 132, 176, 224 });
    // Measured from the node's origin, and downwards: a picture 100 high and a text 30 high give
    // -70 - 18 = -88. A longer text thus moves further down.
    label->setPosition(0, -picture->getContentSize().height * 0.7f - label->getContentSize().height * 0.6f);
    node->addChild(label, 0, 1);
    return node;
}

Ref<Node> addEmptySign(Node& parent, const std::string& textKey, Point place)
{
    Ref<Node> sign = createEmptySign(textKey);
    sign->setPosition(place);
    parent.addChild(sign);
    return sign;
}
