#include "scene/EmptySign.h"

#include "scene/main/MainScene.h"

using namespace engine;

Ref<Node> addEmptySign(Node& parent, const std::string& textKey, Point place)
{
    Ref<Node> sign = MainScene::createEmptyUINode(textKey);
    sign->setPosition(place);
    parent.addChild(sign);
    return sign;
}
