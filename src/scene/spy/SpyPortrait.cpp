/*
 * Stacks ground, picture and frame in that order in one node, so the frame lies on top.
 */
#include "scene/spy/SpyPortrait.h"

#include "decor/GraySprite.h"
#include "sample/spy/spyInfo.h"

using namespace engine;

Ref<Node> createSpyPortrait(const spyInfo& spy)
{
    auto portrait = Node::create();
    // Grounds are numbered from one less than the rank: rank 3 takes spy_ui_tiao_2.png but
    // spy_frame_3.png.
    const std::string ground = "spy_ui_tiao_" + std::to_string(spy.getRank() - 1) + ".png";
    const std::string frame = "spy_frame_" + std::to_string(spy.getRank()) + ".png";
    for (const std::string& picture : { ground, spy.getImageName(), frame })
        portrait->addChild(
            spy.isLocked() ? Ref<Sprite>(GraySprite::createWithSpriteFrameName(picture)) : Sprite::createWithSpriteFrameName(picture));
    return portrait;
}
