/*
 * Draws one picture under eight ColorSprite effects in a grid, and below it a row of four sprites
 * that compare a plain image with grey and masked ones. The effects are a table of names and
 * functions: the loop creates a sprite for each entry, loads the picture, places it and lets the
 * function switch its effect on. To add an effect, add an entry.
 */
#include "gallery/GamePage.h"

#include "decor/GraySprite.h"
#include "decor/MaskSprite.h"
#include "decor/TextureKit.h"
#include "engine/draw/SpriteFrameCache.h"
#include "support/ColorSprite.h"

using namespace engine;

namespace {

using Effect = std::function<void(ColorSprite&)>;

constexpr const char* picture = "Default_960.jpg";

Page shaders("Shader effects", [](Layer& stage) {
    // Both sheets must be loaded before the officer heads are created by frame name further down.
    for (const char* sheet : { "common2.plist", "officer_image.plist" })
        SpriteFrameCache::instance().addSheet(sheet);
    const std::pair<const char*, Effect> effects[] = {
        { "brighten",
            [](ColorSprite& s) { s.showBrightenEffectWithBrightnessMinValue_MaxValue_LoopInterval_TotalShowTime(0.6f, 1.4f, 2, 0); } },
        { "clouds",
            [](ColorSprite& s) {
                // The cloud effect is switched on before its two clouds are added, and the water
                // effects follow the same order with their ripples.
                s.showCloudEffectWithTotalShowTime(0);
                s.createOneCloud({ 100, 700 }, { 500, 800 }, 120, 260, 12, 0);
                s.createOneCloud({ 600, 300 }, { 200, 400 }, 160, 220, 12, 1);
            } },
        { "scrolling",
            [](ColorSprite& s) {
                s.showLoopMoveWithMoveSpeedVec_TotalShowTime({ 60, 30 }, 0);
            } },
        { "ripples",
            [](ColorSprite& s) {
                s.showWaterEffectWithTotalShowTime(0);
                s.CreateRipple({ 320, 480 }, 14, 0, 60, 220, 3, 0);
                s.CreateRipple({ 480, 240 }, 10, 0, 50, 180, 4, 1);
            } },
        { "both",
            [](ColorSprite& s) {
                s.showWaterLoopMoveWithMoveSpeedVec_TotalShowTime({ 0, 60 }, 0);
                s.CreateRipple({ 320, 480 }, 14, 0, 60, 220, 3, 0);
            } },
        { "cut", [](ColorSprite& s) { s.showScissorWithK_A_Sign_TotalShowTime(0.5f, 300, 1, 0); } },
        { "window",
            [](ColorSprite& s) {
                s.showMaskAndBlurWithMaskSpriteFileName_MaskPosition_MaskScale_MaskAlpha("star1_1.png", { 250, 420 }, 3, 1, 0);
            } },
        { "wave", [](ColorSprite& s) { s.showWaveEffectWithTheT_TotalShowTime(2, 0); } },
    };
    int index = 0;
    for (const auto& [name, show] : effects) {
        // Four columns, filled row by row. The division by 4 is done on integers, before the cast,
        // and so gives the row: index 5 is column 1 of row 1, at x = 115 + 137 = 252 and y = 740 -
        // 300 = 440.
        Point place { 115.f + 137 * static_cast<float>(index % 4), 740.f - 300 * static_cast<float>(index / 4) };
        auto sprite = ColorSprite::create();
        // The picture is loaded before show is called, so the effect starts on a sprite that has
        // its texture.
        sprite->initWithFile(picture);
        sprite->setScale(0.2f);
        sprite->setPosition(place);
        show(*sprite);
        stage.addChild(sprite);
        addCaption(stage, name, place - Point { 0, 120 });
        ++index;
    }

    const char* head = "officer_head_1.png";
    // Three of the sprites come from the same officer head. The last is made from a grey texture
    // of the whole picture used above.
    const std::pair<const char*, Ref<Sprite>> heads[] = {
        { "as it is", Sprite::createWithSpriteFrameName(head) },
        { "grey", GraySprite::createWithSpriteFrameName(head) },
        { "cut to a shape", MaskSprite::createMaskedSprite(head, "personal_integral.png") },
        { "a grey copy", Sprite::createWithTexture(TextureKit::createGrayTexture(picture)) },
    };
    float x = 95;
    for (const auto& [name, sprite] : heads) {
        // The scale makes the sprites equally high whatever their source: an image 220 high gets
        // 110 / 220 = 0.5. The width follows in proportion.
        sprite->setScale(110 / sprite->getContentSize().height);
        sprite->setPosition(x, 190);
        stage.addChild(sprite);
        addCaption(stage, name, { x, 110 });
        x += 150;
    }
});

} // namespace
