/*
 * Plays an animation on a sprite and tells the frames apart by their widths, sampled in the middle
 * of each frame's 0.1 seconds.
 */
#include "engine/draw/Animation.h"
#include "engine/draw/Sprite.h"
#include "stage/Stage.h"

using namespace engine;

using AnimationTest = Stage;

TEST_F(AnimationTest, ShowsItsFramesInTurnAndRestoresTheFormerPicture)
{
    std::vector<Ref<SpriteFrame>> frames;
    for (float width : { 10.f, 20.f, 30.f })
        frames.push_back(make<SpriteFrame>(Texture::white(), Rect { {}, { width, 5 } }));
    auto sprite = Sprite::createWithTexture(Texture::white(), { {}, { 7, 7 } });
    scene->addChild(sprite);
    auto widthAfter = [&](float seconds) {
        pass(seconds);
        return sprite->getContentSize().width;
    };

    // With true as the last argument, the sprite gets its 7 wide picture back after 0.3 seconds.
    // The reversed animation below lacks it and stays on its last frame, 10 wide.
    auto animation = make<Animation>(frames, 0.1f, true);
    sprite->runAction(animate(animation));
    EXPECT_EQ(widthAfter(0.05f), 10);
    EXPECT_EQ(widthAfter(0.1f), 20);
    EXPECT_EQ(widthAfter(0.1f), 30);
    EXPECT_EQ(widthAfter(0.1f), 7);

    sprite->runAction(animate(make<Animation>(frames, 0.1f))->reverse());
    EXPECT_EQ(widthAfter(0.05f), 30);
    EXPECT_EQ(widthAfter(0.3f), 10);
}
