#pragma once

#include "engine/scene/Node.h"

// The stars that rate a battle's result. They bounce into place in front of a turning light. The node's position is the
// middle of the stars, and its size that of a single star.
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
