/*
 * Touches a layer that lets taps through in one rectangle only, with a scroll menu's buttons
 * behind it, and counts what arrives. The fixture puts one button in the hole and one outside;
 * both count into taps, while the layer's listener counts into told. Most checks go through
 * touch(), which plays one finger with id 0. The other tests send the touches themselves where a
 * second finger, or a touch that ends in another way, matters.
 */
#include "ui/GuideLayer.h"

#include "decor/CCScrollMenu.h"
#include "engine/touch/TapSeries.h"
#include "game/core/Global.h"
#include "game/core/Tell.h"
#include "stage/GameStage.h"

using namespace engine;

namespace {

class GuideLayerTest : public GameStage {
protected:
    GuideLayerTest()
    {
        auto menu = CCScrollMenu::create();
        for (Point place : { inHole, outside })
            menu->addChild(makeButton(place, taps));
        menu->setPosition(0, 0);
        scene->addChild(menu);
        guide->setTouchPriority(-100000);
        guide->setTouchEnabled(true);
        // The hole reaches from 100 to 180 across and from 100 to 140 upwards, so inHole is its
        // centre, and a finger that moves 12 to the right from there is still inside at 152.
        guide->setRect({ { 100, 100 }, { 80, 40 } });
        guide->setFullTouch(false);
        guide->setListener([this] { ++told; });
        scene->addChild(guide);
    }

    // Touches the screen at "from" and lifts the finger at "to". Returns how many taps the button and the tutorial got.
    std::pair<int, int> touch(Point from, Point to)
    {
        // Both counters start again with each touch. A test that reads told later sees this
        // touch's count plus whatever came after it.
        taps = told = 0;
        touches.began(0, from);
        touches.moved(0, to);
        touches.ended(0, to);
        return { taps, told };
    }

    const Point inHole { 140, 120 };
    const Point outside { 400, 500 };
    const std::pair<int, int> nothing { 0, 0 };
    Ref<GuideLayer> guide = GuideLayer::create();
    int taps = 0;
    int told = 0;
};

} // namespace

TEST_F(GuideLayerTest, OnlyTheHoleCanBeTapped)
{
    EXPECT_EQ(touch(inHole, inHole), std::pair(1, 1));
    EXPECT_EQ(touch(inHole, inHole + Point { 12, 0 }), std::pair(1, 1)); // without the tutorial, this movement would end the press
    EXPECT_EQ(touch(outside, outside), nothing);
    EXPECT_EQ(touch(inHole, outside), nothing);
    EXPECT_EQ(touch(outside, inHole), nothing);
    guide->setFullTouch(true);
    // The tap counts for the tutorial now, but the button under the finger still gets nothing.
    EXPECT_EQ(touch(outside, outside), std::pair(0, 1));
    guide->setIsTouchEnable(false);
    EXPECT_EQ(touch(inHole, inHole), nothing);
}

TEST_F(GuideLayerTest, AThumbThatRestsBesideTheHoleGivesWay)
{
    constexpr int thumb = 1;
    for (bool countsAnywhere : { false, true }) {
        guide->setFullTouch(countsAnywhere);
        // The thumb is down before the other finger, which has id 0 in touch(). The tap in the
        // hole has to count all the same, and told stays at 1 when the thumb is lifted, even if a
        // tap anywhere would count.
        touches.began(thumb, outside);
        EXPECT_EQ(touch(inHole, inHole), std::pair(1, 1));
        touches.ended(thumb, outside);
        EXPECT_EQ(told, 1);
    }
    touches.began(thumb, outside);
    // The hole moves under a finger that is down already, which must not count as a touch of the
    // new hole.
    guide->setRect({ outside, { 80, 40 } });
    EXPECT_FALSE(guide->isHoleTouched()) << "he hasn't seen that one yet";
    touches.ended(thumb, outside);
    EXPECT_EQ(told, 1);
}

TEST_F(GuideLayerTest, WhoTapsOnAfterTheLastTextMeansNoButton)
{
    std::vector<bool> meant;
    auto button = MenuItem::create([&](Object*) { meant.push_back(TapSeries::instance().isMeant("Draw")); });
    button->setContentSize({ 80, 40 });
    button->setPosition(outside + Point { 0, 200 });
    scene->addChild(CCScrollMenu::create({ button }));
    guide->setFullTouch(true);
    for (float pause : { 0.3f, 2.f }) {
        guide->setIsTouchEnable(true);
        // The guide still covers the button here, so this tap goes to the tutorial. Only the tap
        // after the guide's removal reaches the button, which gives one entry in meant for each
        // pause: false after 0.3 seconds, true after 2.
        touch(button->getPosition(), button->getPosition());
        guide->removeFromParent(false);
        pass(pause);
        touch(button->getPosition(), button->getPosition());
        pass(2);
        scene->addChild(guide);
    }
    EXPECT_EQ(meant, (std::vector { false, true }));
}

TEST_F(GuideLayerTest, ScrollMenusAreHeldOnlyWhileTheHoleIsTouched)
{
    struct Case {
        const char* end;
        std::function<void()> run;
    };
    // The last case takes the guide out of the scene for good, so it has to stay at the end.
    const Case ends[] = { { "lifted elsewhere", [this] { touches.ended(0, outside); } }, { "cancelled", [this] { touches.cancelled(0); } },
        { "forgotten", [] { fire(GuideLayer::eventForgetTouch); } }, { "the tutorial ends", [this] { guide->removeFromParent(); } } };
    for (const Case& end : ends) {
        SCOPED_TRACE(end.end);
        touches.began(0, inHole);
        end.run();
        // Some cases leave the finger down; this ends its touch before the same id is used again.
        touches.cancelled(0);
        taps = 0;
        guide->setVisible(false);
        guide->setTouchEnabled(false);
        touches.began(0, outside);
        touches.moved(0, outside + Point { 12, 0 });
        touches.ended(0, outside + Point { 12, 0 });
        EXPECT_EQ(taps, 0); // moving the finger has ended the press
        guide->setTouchEnabled(true);
    }
}
