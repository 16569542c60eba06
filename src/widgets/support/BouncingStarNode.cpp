/*
 * Shows three star pictures chosen by the rating, which grow from a fifth of their final size and
 * swing around it before they settle. myInitWithStarRating() must come first, since
 * beginShowAnim() needs its sprites.
 */
#include "support/BouncingStarNode.h"

#include "engine/action/Actions.h"
#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "engine/draw/Sprite.h"

using namespace engine;

void BouncingStarNode::myInitWithStarRating(int rating)
{
    m_light = Sprite::createWithSpriteFrameName("rotating_light_bg.png");
    addChild(m_light);
    for (int i = 0; i < 3; ++i) {
        // A rating of 2 takes star0_1, star1_1 and star2_0.
        m_stars[i] = Sprite::createWithSpriteFrameName(formatText("star%d_%d.png", i, i < rating ? 1 : 0));
        addChild(m_stars[i]);
    }
    setContentSize(m_stars[0]->getContentSize());
}

void BouncingStarNode::beginShowAnim()
{
    if (!check(m_light, "the stars have no rating yet"))
        return;
    constexpr float unit = 0.9f;
    // Star 1 starts first and lasts 0.99 seconds; star 2 starts at 0.27 and ends at the same
    // moment.
    beginShowAnimWithSprite(m_stars[1].get(), 0, unit * 1.1f, 0.95f);
    beginShowAnimWithSprite(m_stars[0].get(), unit * 0.2f, unit * 0.8f, 0.9f);
    beginShowAnimWithSprite(m_stars[2].get(), unit * 0.3f, unit * 0.8f, 0.9f);
    m_light->runAction(repeatForever(rotateBy(1, 30)));
}

void BouncingStarNode::beginShowAnimWithSprite(Node* star, float delayTime, float totalTime, float finalScale)
{
    struct Bounce {
        float weight;
        float scale;
    };
    constexpr Bounce bounces[] = { { 4, 1.3f }, { 3, 0.8f }, { 4, 1.2f }, { 4, 1 } };
    constexpr float unit = 0.04f;
    constexpr float weights = 4 + 3 + 4 + 4;
    // Stretches the steps to fill totalTime: 0.72 over 15 * 0.04 = 0.6 gives 1.2. With 0, they
    // keep the unstretched 0.6 seconds.
    float factor = totalTime == 0 ? 1 : totalTime / (weights * unit);

    star->setScale(finalScale * 0.2f);
    std::vector<ActionRef> steps { delay(delayTime) };
    for (const Bounce& bounce : bounces)
        steps.push_back(scaleTo(bounce.weight * unit * factor, finalScale * bounce.scale));
    star->runAction(sequence(std::move(steps)));
}
