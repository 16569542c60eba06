/*
 * Shows a small picture at ten times its size and reads single colours from the screen to check
 * masks, brightening, scrolling and shaders. Each test changes the fixture's sprite, lets time
 * pass where an effect needs it, and compares brightness at places given in the picture's own
 * points. The plain picture has brightness 100, so a result reads as a percentage of it.
 */
#include "support/ColorSprite.h"
#include "stage/GameStage.h"
#include "stage/TemporaryFolder.h"

using namespace engine;

namespace {

class ColorSpriteTest : public GameStage {
protected:
    ColorSpriteTest()
    {
        Image::filled(64, 96, 100, 100, 100, 255).save(folder.path + "grey.png");
        Image half = Image::filled(20, 20, 255, 255, 255, 255); // only the upper half of this mask is opaque
        std::fill(half.pixels.begin() + half.pixels.size() / 2, half.pixels.end(), 0);
        addFrame("upper half", half);
        sprite->initWithFile(folder.path + "grey.png");
        sprite->setAnchorPoint(0, 0);
        sprite->setScale(10);
        scene->addChild(sprite);
    }
    // The place is in points of the picture, which is shown ten times as large.
    int brightnessAt(Point place) { return colorAt(place * 10).red; }

    TemporaryFolder folder;
    Ref<ColorSprite> sprite = ColorSprite::create();
};

} // namespace

TEST_F(ColorSpriteTest, AMaskOpensAWindowWhereItCovers)
{
    // The mask of 20 by 20 covers x from 20 to 40 and y from 40 to 60, and its opaque half y from
    // 50 to 60. So y 56 is in the window, 44 under the clear half and 70 outside.
    auto open = [this](const std::string& mask) {
        sprite->showMaskAndBlurWithMaskSpriteFileName_MaskPosition_MaskScaleX_MaskScaleY_MaskAlpha(mask, { 20, 40 }, 1, 1, 1, 0);
    };
    open("upper half");
    for (int round = 0; round < 2; ++round) {
        EXPECT_EQ(brightnessAt({ 30, 56 }), 0);
        EXPECT_EQ(brightnessAt({ 30, 44 }), 100);
        EXPECT_EQ(brightnessAt({ 30, 70 }), 100);
        // A mask that cannot be found leaves the earlier window as it was, which the second round
        // checks.
        open("no such mask");
    }
    sprite->restoreDefaultDisplay();
    EXPECT_EQ(brightnessAt({ 30, 56 }), 100);
}

TEST_F(ColorSpriteTest, EffectsEndWithTheirTime)
{
    sprite->showBrightenEffectWithBrightnessMinValue_MaxValue_LoopInterval_TotalShowTime(0.5f, 2, 2, 1.5f);
    pass(1.f / 60);
    EXPECT_NEAR(brightnessAt({ 30, 50 }), 50, 2);
    // The brightness swings from 0.5 to 2 and back in 2 seconds, so it goes from 50 to its peak of
    // 200 after one second. The last step passes the total time of 1.5 seconds, and the plain 100
    // returns.
    pass(1);
    EXPECT_NEAR(brightnessAt({ 30, 50 }), 200, 2);
    pass(0.6f);
    EXPECT_EQ(brightnessAt({ 30, 50 }), 100);
}

TEST_F(ColorSpriteTest, ScrollingBringsThePictureBackOnTheOtherSide)
{
    Image image = Image::filled(60, 10, 0, 0, 0, 255);
    for (std::size_t row = 0; row < 10; ++row) // makes the left third of the picture white
        std::fill_n(image.pixels.begin() + row * 240, 80, 255);
    // A pixel has 4 bytes, so a row of 60 takes 240 and the 80 white bytes are its first 20
    // pixels.
    sprite->initWithTexture(make<Texture>(image), { {}, { 60, 10 } });
    sprite->setAnchorPoint(0, 0);
    sprite->showLoopMoveWithMoveSpeedVec_TotalShowTime({ 30, 0 }, 0);
    for (int start : { 0, 15, 30, 45, 0 }) {
        // At 30 points a second, half a second moves the white third by 15. At start 45 it covers
        // 45 to 60 and wraps round to 0 to 5, so 55 is white and (45 + 35) % 60 = 20 is black.
        EXPECT_EQ(brightnessAt({ static_cast<float>((start + 10) % 60), 5 }), 255) << start;
        EXPECT_EQ(brightnessAt({ static_cast<float>((start + 35) % 60), 5 }), 0) << start;
        pass(0.5f);
    }
}

TEST_F(ColorSpriteTest, TakesShadersAsTextsForItselfAndForOtherSprites)
{
    const std::string half = R"(
varying vec2 v_texCoord;
uniform sampler2D u_texture;
void main() { gl_FragColor = vec4(texture2D(u_texture, v_texCoord).rgb * 0.5, 1.0); }
)";
    std::string file = folder.path + "grey.png";
    EXPECT_FALSE(ColorSprite::create()->initWithFile(folder.path + "none.png", "", half));
    ASSERT_TRUE(sprite->initWithFile(file, "", half));
    sprite->setAnchorPoint(0, 0);
    EXPECT_NEAR(brightnessAt({ 30, 50 }), 50, 1);

    auto other = Sprite::create(file);
    other->setAnchorPoint(0, 0);
    other->setScale(10);
    scene->addChild(other);
    // The new sprite lies over the first one, so the 100 read here is its own colour and not the
    // 50 beneath.
    EXPECT_EQ(brightnessAt({ 30, 50 }), 100);
    ColorSprite::mySetTheShaderWithNode("", half, *other);
    EXPECT_NEAR(brightnessAt({ 30, 50 }), 50, 1);
}
