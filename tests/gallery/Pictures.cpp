/*
 * Registers one page that tries out drawing: flipped, blended and repeated sprites, pictures seen
 * through stencils, and a canvas to paint on. The page is laid out from top to bottom, each part
 * under its caption. Canvas handles its own touches and paints into a texture, while addWindow
 * builds the clipped pictures.
 */
#include "gallery/GamePage.h"

#include "engine/action/Actions.h"
#include "engine/draw/ClipNode.h"
#include "engine/draw/ColorLayer.h"
#include "engine/draw/PolygonNode.h"
#include "engine/draw/RenderTexture.h"
#include "engine/draw/SpriteFrameCache.h"
#include "engine/draw/TextureCache.h"

using namespace engine;

namespace {

// Paints by drawing the brush into a render texture that a sprite displays. The strokes stay
// because the texture is cleared only once, in init.
class Canvas : public Layer {
public:
    bool init() override
    {
        Layer::init();
        takeTouches();
        // The same size as the texture, so the touch area and the painted picture cover each
        // other.
        setContentSize(560, 280);
        m_canvas->clear({ 24, 52, 84, 255 });
        auto picture = m_canvas->createSprite();
        // Puts the picture's corner at the layer's origin, so a position in the layer is the same
        // position in the texture.
        picture->setAnchorPoint(0, 0);
        addChild(picture);
        m_brush->setScale(0.5f);
        m_brush->setColor({ 255, 200, 90 });
        return true;
    }
    // A touch inside paints at once, so a simple tap leaves a mark. Returning false for one
    // outside leaves that touch unclaimed.
    bool ccTouchBegan(Touch& touch) override
    {
        bool inside = Rect { {}, getContentSize() }.contains(toNode(touch.getLocation()));
        if (inside)
            ccTouchMoved(touch);
        return inside;
    }
    void ccTouchMoved(Touch& touch) override
    {
        m_brush->setPosition(toNode(touch.getLocation()));
        // The brush is never added as a child; it appears only where it is drawn into the texture.
        m_canvas->paint(m_brush);
    }

private:
    Ref<RenderTexture> m_canvas = RenderTexture::create(560, 280);
    Ref<Sprite> m_brush = Sprite::create("snowflake.png");
};

// Adds a moving picture that is seen through a stencil, or inverted, only around it.
void addWindow(Layer& stage, const Ref<Node>& stencil, float x, bool inverted)
{
    auto clip = ClipNode::create(stencil);
    // Parts of the stencil with an alpha of 0.3 or less don't count, so a picture clips by its
    // shape and not by its whole rectangle.
    clip->setAlphaThreshold(0.3f);
    clip->setInverted(inverted);
    clip->setPosition(x, 500);
    auto inside = Sprite::create("Default_960.jpg");
    inside->setTextureRect({ { 200, 300 }, { 170, 170 } });
    // Turns 20 degrees and back again, so the picture always returns to its start and doesn't
    // drift over the repeats.
    inside->runAction(repeatForever(sequence(rotateBy(2, 20), rotateBy(2, -20))));
    clip->addChild(inside);
    stage.addChild(clip);
}

Page pictures("Pictures", [](Layer& stage) {
    SpriteFrameCache::instance().addSheet("common.plist");
    auto ground = ColorLayer::create({ 50, 90, 120, 255 });
    stage.addChild(ground);

    addCaption(stage, "flipped, added to the light, repeated", { 320, 880 });
    // The two lowest bits of kind choose the flips: 0 is plain, 1 is flipped in x, 2 in y, and 3
    // in both and also added to the light. The ships stand at x = 90, 243, 396 and 549.
    for (int kind = 0; kind < 4; ++kind) {
        auto ship = Sprite::create("Default_960.jpg");
        ship->setTextureRect({ { 20, 300 }, { 570, 190 } });
        ship->setScale(0.25f);
        ship->setFlippedX(kind & 1);
        ship->setFlippedY(kind & 2);
        ship->setPosition(90.f + 153 * static_cast<float>(kind), 830);
        if (kind == 3)
            ship->setBlendFunction(BlendFunction::additive());
        stage.addChild(ship);
    }
    Ref<Texture> flakes = TextureCache::instance().add("snowflake.png");
    // Needed because the rectangle below is 560 points wide and reaches past the flake's own
    // width, which repeats the picture. The texture comes from the shared cache, so the setting
    // also holds for others who use it.
    flakes->setRepeating(true);
    auto row = Sprite::createWithTexture(flakes, { {}, { 560, flakes->getSize().height } });
    row->setPosition(320, 720);
    stage.addChild(row);

    addCaption(stage, "seen through a shape, a picture and around one", { 320, 620 });
    addWindow(stage, PolygonNode::create({ { -80, -50 }, { 0, -90 }, { 80, -50 }, { 50, 80 }, { -50, 80 } }), 120, false);
    // Makes a new flake for each window, because every clip node needs a stencil of its own.
    for (bool inverted : { false, true }) {
        auto flake = Sprite::create("snowflake.png");
        flake->setScale(2);
        addWindow(stage, flake, inverted ? 520 : 320, inverted);
    }

    addCaption(stage, "paint here", { 320, 370 });
    auto canvas = createNode<Canvas>();
    canvas->setPosition(40, 60);
    stage.addChild(canvas);
});

} // namespace
