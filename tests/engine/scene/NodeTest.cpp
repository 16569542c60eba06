/*
 * Checks the rules that nodes follow: how places convert, when schedules and actions run, how
 * colours are passed down and in which order nodes are drawn. Time moves when a test calls pass(),
 * in frames of a sixtieth of a second, so calls can be counted. Clock counts them per method and
 * adds up the time it is told. NodeTest is just another name for Stage, which provides the scene
 * and pass().
 */
#include "engine/action/Actions.h"
#include "engine/draw/Sprite.h"
#include "engine/scene/Layer.h"
#include "stage/Stage.h"

using namespace engine;

namespace {

struct Clock : Node {
    static Ref<Clock> create() { return createNode<Clock>(); }
    void tick(float passed)
    {
        ++ticks;
        seconds += passed;
    }
    void other() { ++others; }
    void update(float) override { ++updates; }
    int ticks = 0;
    float seconds = 0;
    int others = 0;
    int updates = 0;
};

using NodeTest = Stage;

} // namespace

TEST_F(NodeTest, PlacesChildrenThroughScaleRotationAndAnchor)
{
    auto parent = Node::create();
    parent->setContentSize(100, 50);
    parent->setAnchorPoint(0.5f, 0.5f);
    parent->setPosition(300, 200);
    parent->setScale(2);
    parent->setRotation(90); // clockwise, so the right edge now is at the bottom
    scene->addChild(parent);

    // The point is 50 to the right of the anchor, which the scale makes 100. The quarter turn
    // points that downwards, from 300, 200 to 300, 100.
    Point world = parent->toWorld({ 100, 25 }); // the middle of the right edge
    EXPECT_NEAR(world.x, 300, 1e-3);
    EXPECT_NEAR(world.y, 100, 1e-3);
    Point back = parent->toNode(world);
    EXPECT_NEAR(back.x, 100, 1e-3);
    EXPECT_NEAR(back.y, 25, 1e-3);
    // Scaled by 2 the node is 200 by 100, and lying on its side it needs a box of 100 by 200.
    Rect box = parent->getBoundingBox();
    EXPECT_NEAR(box.size.width, 100, 1e-3);
    EXPECT_NEAR(box.size.height, 200, 1e-3);

    parent->setScaleX(0); // a node without any width can't be hit
    // A scale of 0 can't be inverted, so toNode() has to come up with a point outside the content;
    // the origin, for one, could count as a hit.
    EXPECT_FALSE((Rect { {}, parent->getContentSize() }).contains(parent->toNode({ 10, 10 })));
}

TEST_F(NodeTest, SchedulesAndActionsPauseOffStageAndEndWithCleanUp)
{
    auto clock = Clock::create();
    clock->schedule(&Clock::tick, 0.1f);
    clock->runAction(moveBy(1, { 60, 0 }));
    pass(0.5f);
    EXPECT_EQ(clock->ticks, 0);

    scene->addChild(clock);
    pass(0.55f);
    EXPECT_EQ(clock->ticks, 5);
    // The false leaves schedule and action in place: they wait while the node is off stage and go
    // on once it is back.
    Ref<Node> taken = scene->removeChild(clock.get(), false);
    EXPECT_EQ(taken, clock);
    pass(0.5f);
    EXPECT_EQ(clock->ticks, 5);

    scene->addChild(clock);
    // Makes 0.55 + 0.6 = 1.15 seconds on stage, so the move of one second is over and has reached
    // 60.
    pass(0.6f);
    EXPECT_GT(clock->ticks, 9);
    EXPECT_NEAR(clock->getPositionX(), 60, 1e-3);

    clock->runAction(repeatForever(rotateBy(1, 90)));
    // Removal without that false also cleans up, which ends even an action that repeats forever.
    clock->removeFromParent();
    EXPECT_EQ(clock->getRunningActionCount(), 0u);
}

TEST_F(NodeTest, ScheduleRules)
{
    auto clock = Clock::create();
    scene->addChild(clock);
    clock->scheduleOnce(&Clock::tick, 0.3f);
    pass(0.2f);
    clock->scheduleOnce(&Clock::tick, 0.3f); // already scheduled, so the 0.3 seconds don't begin anew
    // Waits 0.2 seconds, then makes one call and 2 repeats, 3 in all.
    clock->schedule(&Clock::other, 0.1f, 2, 0.2f);
    clock->scheduleUpdate();
    clock->scheduleUpdate();
    pass(0.15f);
    EXPECT_EQ(clock->ticks, 1);
    // 0.15 seconds are 9 frames. A second scheduleUpdate() changes nothing, or there would be 18
    // calls.
    EXPECT_EQ(clock->updates, 9);
    pass(1);
    EXPECT_EQ(clock->ticks, 1);
    EXPECT_EQ(clock->others, 3);

    clock->seconds = 0;
    clock->schedule(&Clock::tick, 0.04f); // the interval isn't a multiple of a frame's time
    pass(1);
    // An interval is 2.4 frames long, so calls come late by part of a frame. Each is told the time
    // that really passed, which keeps the sum within one interval of the full second.
    EXPECT_NEAR(clock->seconds, 1, 0.04f);
}

TEST_F(NodeTest, ANodeMayVanishInItsOwnCall)
{
    // Leaves its parent in the midst of update(), of a scheduled call or of onEnter(), while the
    // caller isn't done with it yet.
    struct Bomb : Node {
        void update(float) override { removeFromParent(); }
        void burn(float) { removeFromParent(); }
        void onEnter() override
        {
            Node::onEnter();
            if (leavesAtOnce)
                removeFromParent();
        }
        bool leavesAtOnce = false;
    };
    for (int kind = 0; kind < 4; ++kind) {
        auto bomb = createNode<Bomb>();
        // Has to be set before addChild(), since onEnter() runs within that call.
        bomb->leavesAtOnce = kind == 3;
        scene->addChild(bomb);
        if (kind == 0)
            bomb->scheduleUpdate();
        if (kind == 1)
            bomb->schedule(&Bomb::burn);
        // The move stands behind the removal, so the sequence has to cope with losing its node
        // before its last step.
        if (kind == 2)
            bomb->runAction(sequence(delay(0.01f), removeSelf(), moveBy(1, { 9, 9 })));
        Weak<Node> watched(bomb.get());
        // Gives up the test's own reference, so the weak one then tells whether anything else
        // still holds the node.
        bomb = nullptr;
        pass(0.1f);
        EXPECT_FALSE(watched) << kind;
        EXPECT_EQ(scene->getChildrenCount(), 0u) << kind;
    }
}

TEST_F(NodeTest, ColourAndOpacityReachTheChildrenOnlyWhereSwitchedOn)
{
    auto parent = Sprite::create();
    auto child = Sprite::create();
    parent->addChild(child);
    parent->setOpacity(128);
    parent->setColor({ 100, 200, 0 });
    EXPECT_EQ(child->getDisplayedOpacity(), 255);
    // Cascading also takes in the values that were set before it was switched on.
    parent->setOpacityCascading(true);
    parent->setColorCascading(true);
    EXPECT_EQ(child->getDisplayedOpacity(), 128);
    EXPECT_EQ(child->getDisplayedColor(), (Color3 { 100, 200, 0 }));
    EXPECT_EQ(child->getOpacity(), 255);

    // The scene doesn't cascade, so the child shows its own values again, which the former parent
    // never changed.
    scene->addChild(child->removeFromParent());
    EXPECT_EQ(child->getDisplayedOpacity(), 255);
    EXPECT_EQ(child->getDisplayedColor(), Color3 {});
}

TEST_F(NodeTest, DrawsInOrderOfZAndAddition)
{
    auto square = [](Color3 color) {
        auto sprite = Sprite::createWithTexture(Texture::white());
        sprite->setScale(100);
        sprite->setPosition(200, 200);
        sprite->setColor(color);
        return sprite;
    };
    auto red = square({ 255, 0, 0 });
    auto green = square({ 0, 255, 0 });
    scene->addChild(red);
    scene->addChild(green);
    EXPECT_EQ(colorAt({ 200, 200 }), (Color4 { 0, 255, 0, 255 }));
    red->setZOrder(1);
    EXPECT_EQ(colorAt({ 200, 200 }), (Color4 { 255, 0, 0, 255 }));
    red->setOpacity(128);
    // Red with an opacity of 128 lets 255 - 128 = 127 of the green behind it through.
    EXPECT_NEAR(colorAt({ 200, 200 }).green, 127, 1);
    EXPECT_EQ(colorAt({ 260, 200 }), (Color4 { 0, 0, 0, 255 }));
}
