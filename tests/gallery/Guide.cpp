/*
 * Runs a tutorial in which one of four buttons blinks while the rest of the screen is darkened. A
 * guide layer above it takes the touches and calls next() after a tap in its rectangle, which
 * moves blinking, rectangle and mask on to the next button. The three must change together, or the
 * lit spot and the spot that reacts would differ.
 */
#include "gallery/GamePage.h"

#include "decor/CCActionLight.h"
#include "engine/action/Actions.h"
#include "engine/draw/SpriteFrameCache.h"
#include "support/ColorSprite.h"
#include "ui/GuideLayer.h"

using namespace engine;

namespace {

// A small tutorial: only the blinking button can be tapped. After each tap, another button blinks.
class Tutorial : public Layer {
public:
    bool init() override
    {
        Layer::init();
        addCaption(*this, "Only the blinking button can be tapped", { 320, 840 });
        for (const Point& place : places) {
            // Every button gets a node of its own, so next() can animate one without touching the
            // others.
            auto spot = Node::create();
            addButton(*spot, "Tap", place, [] {});
            addChild(spot);
            m_spots.push_back(spot);
        }
        m_shade->initWithFile("guideBackGround.png");
        m_shade->setAnchorPoint(0, 0);
        // Added after the buttons, so it darkens them, and before the guide, which lies on top.
        addChild(m_shade);
        m_guide = GuideLayer::create();
        m_guide->setTouchPriority(-100000);
        m_guide->setTouchEnabled(true);
        m_guide->setFullTouch(false);
        m_guide->setListener({ this, &Tutorial::next });
        addChild(m_guide);
        // Starts the first round. As next() moves on before it lights a button, the second place
        // blinks first, and the order is 1, 2, 3, 0.
        next();
        return true;
    }

private:
    void next()
    {
        m_spots[m_step]->stopAllActions();
        // The blinking may have been stopped halfway, so the old button gets its full value of 100
        // back.
        CCActionLight::updateChildren(100, m_spots[m_step].get());
        m_step = (m_step + 1) % m_spots.size();
        m_spots[m_step]->runAction(repeatForever(sequence(CCActionLight::create(0.5f, 100, 50), CCActionLight::create(0.5f, 50, 100))));
        // Matches the 180 x 56 button that addButton centres on its place: 160, 700 gives a corner
        // at 70, 672. Change both sizes together.
        Rect button { places[m_step] - Point { 90, 28 }, { 180, 56 } };
        m_guide->setRect(button);
        Size mask = SpriteFrameCache::instance().get("ty_40.png")->getSize();
        // The corner is worked out from the mask's own size, since the stretching to the button's
        // size is passed separately as two factors.
        Point corner = places[m_step] - Point { mask.width / 2, mask.height / 2 };
        m_shade->showMaskAndBlurWithMaskSpriteFileName_MaskPosition_MaskScaleX_MaskScaleY_MaskAlpha(
            "ty_40.png", corner, button.size.width / mask.width, button.size.height / mask.height, 1, 0);
    }

    // Centres of the buttons, in the same order as m_spots, because m_step indexes both.
    static constexpr Point places[] = { { 160, 700 }, { 480, 560 }, { 160, 420 }, { 480, 280 } };
    std::vector<Ref<Node>> m_spots;
    std::size_t m_step = 0;
    Ref<ColorSprite> m_shade = ColorSprite::create(); // darkens everything but the button
    Ref<GuideLayer> m_guide;
};

Page guide("Guide", [](Layer& stage) { stage.addChild(createNode<Tutorial>()); });

} // namespace
