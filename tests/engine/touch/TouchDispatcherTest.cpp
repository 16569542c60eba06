/*
 * Checks which handlers hear a touch, and in what order. A test handler takes touches from its
 * construction on and adds its name with a +, - or x to a string it shares with the fixture when a
 * touch begins, ends or is cancelled, so one tap leaves a trail that can be compared whole. Its
 * flag decides whether it claims the touch, and its hook lets a test change handlers in the middle
 * of one.
 */
#include "engine/scene/Layer.h"
#include "stage/Stage.h"

#include <functional>

using namespace engine;

namespace {

struct Finger : Layer {
    Finger(std::string name, std::string& heard, int priority, bool claims = true)
        : name(std::move(name))
        , heard(heard)
        , claims(claims)
    {
        init();
        takeTouches(priority);
    }
    bool ccTouchBegan(Touch& touch) override
    {
        // Written before the hook runs, so the trail keeps its order and has the entry even if the
        // hook removes this layer.
        heard += name + "+ ";
        if (onBegan)
            onBegan(touch);
        return claims;
    }
    void ccTouchEnded(Touch&) override { heard += name + "- "; }
    void ccTouchCancelled(Touch&) override { heard += name + "x "; }

    std::string name;
    std::string& heard;
    bool claims;
    std::function<void(Touch&)> onBegan;
};

class TouchDispatcherTest : public Stage {
protected:
    Ref<Finger> add(const char* name, int priority, bool claims = true)
    {
        auto layer = make<Finger>(name, heard, priority, claims);
        scene->addChild(layer);
        return layer;
    }
    std::string tapped()
    {
        heard.clear();
        tap({ 10, 10 });
        return heard;
    }
    std::string heard;
};

} // namespace

TEST_F(TouchDispatcherTest, LowestPriorityFirstThenTheLatest)
{
    auto a = add("a", 0, false);
    auto b = add("b", -128, false);
    auto c = add("c", -128);
    add("d", -5);
    // c and b have the same priority and c came later, so c is first; it claims the touch and
    // swallows it.
    EXPECT_EQ(tapped(), "c+ c- ");
    c->claims = false;
    // Without c's claim the touch goes on to b and then to d, which swallows it before it gets to
    // a.
    EXPECT_EQ(tapped(), "c+ b+ d+ d- ");
    a->setTouchPriority(-999);
    EXPECT_EQ(tapped(), "a+ c+ b+ d+ d- ");
}

TEST_F(TouchDispatcherTest, WhatACoveredScreenAddsStaysBehindTheOneAbove)
{
    auto covered = Node::create();
    scene->addChild(covered, 100);
    add("above", 0)->setZOrder(100);
    // By age alone this newer handler would come first. Both nodes have the order 100 and "above"
    // was added later, so it covers this one and keeps the touch.
    covered->addChild(make<Finger>("new", heard, 0));
    EXPECT_EQ(tapped(), "above+ above- ");

    // Handlers that are added to a covered page stay behind the page above, also if both pages lie inside another screen.
    auto stage = Node::create();
    scene->addChild(stage, 200);
    stage->addChild(make<Finger>("page", heard, 0), 100);
    auto view = Node::create();
    stage->addChild(view);
    view->addChild(make<Finger>("newer", heard, 0));
    EXPECT_EQ(tapped(), "page+ page- ");
}

TEST_F(TouchDispatcherTest, SwallowingMayChangeWhileTheTouchBegins)
{
    auto guide = add("guide", -100);
    auto button = add("button", 0);
    // The change is made within the very touch it affects: the button hears this touch because the
    // guide stops swallowing before it is passed on.
    guide->onBegan = [&](Touch&) { guide->setTouchSwallowing(false); };
    EXPECT_EQ(tapped(), "guide+ button+ guide- button- ");
    guide->onBegan = [&](Touch&) { guide->setTouchSwallowing(true); };
    EXPECT_EQ(tapped(), "guide+ guide- ");

    // A blocked touch goes no further, even though the guide doesn't claim it.
    guide->onBegan = [&](Touch& touch) { touch.setBlocked(true); };
    guide->claims = false;
    EXPECT_EQ(tapped(), "guide+ ");
}

TEST_F(TouchDispatcherTest, ATouchCanBeTakenFromItsOtherClaimants)
{
    auto guide = add("guide", -100);
    guide->setTouchSwallowing(false);
    add("button", 0);
    guide->onBegan = nullptr;
    struct Taker : Finger {
        using Finger::Finger;
        // Adds nothing to the trail itself, so the other two must end with an x where a - would
        // stand.
        void ccTouchEnded(Touch& touch) override { Director::instance().getTouchDispatcher().takeFromOthers(touch, this); }
    };
    // The lowest priority lets it hear the end first, while the other two still hold the touch.
    auto taker = make<Taker>("taker", heard, -200);
    taker->setTouchSwallowing(false);
    scene->addChild(taker);
    EXPECT_EQ(tapped(), "taker+ guide+ button+ guidex buttonx ");
}

TEST_F(TouchDispatcherTest, WhoeverHoldsATouchHearsThatItIsForgotten)
{
    add("a", 0);
    director.getTouchDispatcher().began(0, {});
    director.getTouchDispatcher().forgetTouches();
    // The number has no holder any more, so this adds nothing after the x.
    director.getTouchDispatcher().ended(0, {});
    EXPECT_EQ(heard, "a+ ax ");
}

TEST_F(TouchDispatcherTest, ATouchStaysWithItsHandlerWhenThePriorityChanges)
{
    auto a = add("a", 0);
    add("b", -1, false);
    // The new priority would put a in front of b, but the touch under way stays with a and isn't
    // offered again. The new order shows in the second tap, which b no longer hears.
    a->onBegan = [&](Touch&) { a->setTouchPriority(-2); };
    EXPECT_EQ(tapped(), "b+ a+ a- ");
    EXPECT_EQ(tapped(), "a+ a- ");
}

TEST_F(TouchDispatcherTest, AHandlerThatLeavesDuringTheTouchHearsNoMore)
{
    auto top = add("top", -1);
    top->setTouchSwallowing(false);
    auto below = add("below", 0);
    // The first handler takes away the next one before the touch gets there, and then itself, so
    // neither an end nor a cancellation is heard.
    top->onBegan = [&](Touch&) {
        below->removeFromParent();
        top->removeFromParent();
    };
    EXPECT_EQ(tapped(), "top+ ");
    EXPECT_EQ(tapped(), "");
}
