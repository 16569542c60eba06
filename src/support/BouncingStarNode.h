#pragma once

#include "engine/scene/Node.h"

// The stars of a battle's result, which bounce into place before a turning light. They stand around the
// node's position, and its size is that of one star's picture.
class BouncingStarNode : public engine::Node {
public:
    static engine::Ref<BouncingStarNode> create() { return engine::createNode<BouncingStarNode>(); }
    void myInitWithStarRating(int rating);
    void beginShowAnim();
    void beginShowAnimWithSprite(engine::Node* star, float delay, float totalTime, float finalScale);

private:
    engine::Ref<engine::Node> m_stars[3];
    engine::Ref<engine::Node> m_light;
};
