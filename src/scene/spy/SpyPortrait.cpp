#include "scene/spy/SpyPortrait.h"

#include "decor/GraySprite.h"
#include "sample/spy/spyInfo.h"

using namespace engine;

Ref<Node> createSpyPortrait(const spyInfo& spy)
{
    auto portrait = Node::create();
    const std::string rank = std::to_string(spy.getRank() - 1);
    for (const std::string& frame : { "spy_ui_tiao_" + rank + ".png", spy.getImageName(), "officer_head_backGround_image_" + rank + ".png" })
        portrait->addChild(
            spy.isLocked() ? Ref<Sprite>(GraySprite::createWithSpriteFrameName(frame)) : Sprite::createWithSpriteFrameName(frame));
    return portrait;
}
