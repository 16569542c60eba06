/*
 * Checks the pauses between the planes that AirEgg sends over a scroll view, and how a touch on a
 * FlyPlane is judged. Both tests put their nodes into the running scene, as time and touches reach
 * them through it.
 */
#include "scene/lottery/AirEgg.h"
#include "sample/role/Player.h"
#include "scene/lottery/FlyPlane.h"
#include "stage/PlayerStage.h"

using AirEggTest = PlayerStage;

// Looks shortly before and after the ten seconds: nothing at 9.5, a plane at 10.5. The second
// pause counts from the end of the first flight, which the loop notices up to 0.1 seconds late;
// hence the wider margins of 9.8 and 11.2.
TEST_F(AirEggTest, TheNextPlaneComesTenSecondsAfterTheLast)
{
    player().setFlyPlaneCount(2);
    auto port = engine::Node::create();
    auto view = ScrollView::create({ 640, 960 }, port);
    auto planes = AirEgg::create(view.get());
    port->addChild(planes);
    director.getRunningScene()->addChild(view);
    auto isFlying = [&] { return planes->getChildrenCount() > 0; };
    pass(9.5f);
    EXPECT_FALSE(isFlying());
    pass(1);
    ASSERT_TRUE(isFlying());
    while (isFlying())
        pass(0.1f);
    pass(9.8f);
    EXPECT_FALSE(isFlying());
    pass(1.4f);
    EXPECT_TRUE(isFlying());
}

TEST_F(AirEggTest, WhoeverHoldsAPlaneHasHitItThoughItFliesOn)
{
    const engine::Point start { 320, 480 };
    auto view = ScrollView::create({ 640, 960 }, engine::Node::create());
    director.getRunningScene()->addChild(view);
    // The finger wanders 6 points and then 4, on either side of a limit of 5: the first touch is
    // no hit, the second is one.
    for (float wandered : { 6.f, 4.f }) {
        auto plane = FlyPlane::create(view.get());
        view->getContainer()->addChild(plane);
        // Without its own flight the plane stays where the test puts it, so the touch surely
        // begins on it.
        plane->stopAllActions();
        plane->setPosition(plane->getParent()->toNode(start));
        touches.began(0, start);
        // The plane leaves the finger between the beginning and the end of the touch, which must
        // not undo the hit.
        plane->setPosition(plane->getPosition() + engine::Point { 200, 200 });
        touches.moved(0, start + engine::Point { wandered, 0 });
        touches.ended(0, start);
        const bool isHit = !plane->getChildren().front()->isVisible();
        EXPECT_EQ(isHit, wandered < 5);
        plane->removeFromParent();
    }
}
